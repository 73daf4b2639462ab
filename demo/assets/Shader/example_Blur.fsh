// Blurs: the mean of a square of samples, of which the near ones weigh more.
precision mediump float;
uniform sampler2D picture;
uniform vec2 resolution;   // of the picture, in pixels
uniform float blurRadius;  // in pixels
uniform float sampleNum;   // to each side, 8 at most
varying vec2 texel;
varying vec4 tint;

void main() {
    vec4 sum = vec4(0.0);
    float weights = 0.0;
    for (int x = -8; x <= 8; ++x)
        for (int y = -8; y <= 8; ++y) {
            vec2 way = vec2(x, y) / max(sampleNum, 1.0);
            vec2 nearness = max(1.0 - abs(way), 0.0);
            float weight = nearness.x * nearness.y;
            sum += texture2D(picture, texel + way * blurRadius / resolution) * weight;
            weights += weight;
        }
    gl_FragColor = sum / weights * tint;
}
