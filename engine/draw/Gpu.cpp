/*
 * Draws a Batcher's triangles with OpenGL ES 2, into the window or into a Surface. There is one
 * context for the whole program, in gContext: openWindow makes it with a window to be seen, start
 * with a hidden one if there is none yet. Whichever comes first decides, so openWindow has to be
 * called before anything starts drawing off screen. Gpu::draw sets only the state that differs
 * from the batch before. Functions that draw, clear or read bind their own framebuffer first and
 * leave it bound.
 */
#include "engine/draw/Gpu.h"

#include <GLES2/gl2.h>
#include <GLES2/gl2ext.h>
#define SDL_MAIN_HANDLED
#include <SDL.h>

#include <cstddef>
#include <cstdlib>

#include "engine/base/Log.h"

namespace engine {
namespace {

// The GPU divides the place by depth, which gives the perspective: with the eye at 1000, a point
// at z 500 has depth 0.5 and lands twice as far from the eye's middle. The shift is multiplied by
// depth so that the division leaves it as it was.
constexpr const char* kVertexShader = R"(
    attribute vec3 place;
    attribute vec2 spot;
    attribute vec4 colour;
    uniform vec3 eye;
    uniform vec4 view;  // scale and shift of what the eye sees
    varying vec2 texel;
    varying vec4 tint;
    void main() {
        float depth = 1.0 - place.z / eye.z;
        gl_Position = vec4((place.xy - eye.xy) * view.xy + view.zw * depth, 0.0, depth);
        texel = spot;
        tint = colour;
    })";

// A discarded pixel doesn't change the stencil buffer either, so a clip can take the shape of a
// picture and not just its rectangle. At threshold 0 only fully transparent pixels go; grey runs
// from 0 for the colours as they are to 1 for their lightness alone.
constexpr const char* kPixelShader = R"(
    precision mediump float;
    uniform sampler2D picture;
    uniform float grey;
    uniform float threshold;
    varying vec2 texel;
    varying vec4 tint;
    void main() {
        vec4 colour = texture2D(picture, texel) * tint;
        if (colour.a <= threshold) discard;
        float light = dot(colour.rgb, vec3(0.299, 0.587, 0.114));
        gl_FragColor = vec4(mix(colour.rgb, vec3(light), grey), colour.a);
    })";

// The places of the uniforms differ between programs, so each keeps its own. An id of 0 means that
// linking failed; OpenGL ignores values set at place -1.
struct Program {
    GLuint id = 0;
    GLint eye = -1, view = -1, grey = -1, threshold = -1;
};

struct Context {
    SDL_Window* window = nullptr;
    // Tells a window meant to be seen from the hidden one that start opens; closeWindow leaves it
    // true.
    bool visible = false;
    // Keeps start from trying, and logging, again and again.
    bool failed = false;
    bool alive = false;
    // used is the program that setStencil, setCamera and draw set uniforms for, so useProgram has
    // to run before them.
    Program plain, used;
    GLuint white = 0;  // what plain colours are drawn with
};
Context gContext;

// Doesn't look for errors: a shader that fails to compile makes the program fail to link, and link
// reports it.
GLuint compile(GLenum kind, const char* source) {
    GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    return shader;
}

Program link(const char* pixelShader) {
    GLuint id = glCreateProgram();
    GLuint pixels = compile(GL_FRAGMENT_SHADER, pixelShader);
    glAttachShader(id, compile(GL_VERTEX_SHADER, kVertexShader));
    glAttachShader(id, pixels);
    // Has to come before linking to take effect. With the same numbers in every program,
    // setVertices needn't know which one is in use.
    glBindAttribLocation(id, 0, "place");
    glBindAttribLocation(id, 1, "spot");
    glBindAttribLocation(id, 2, "colour");
    glLinkProgram(id);
    GLint linked = 0;
    glGetProgramiv(id, GL_LINK_STATUS, &linked);
    if (!linked) {
        char why[512] = "";
        glGetShaderInfoLog(pixels, sizeof why, nullptr, why);
        // The pixel shader is the part that varies, so its message comes first; if it has none,
        // the program's is taken.
        if (!why[0]) glGetProgramInfoLog(id, sizeof why, nullptr, why);
        logError("screen", "a shader doesn't compile: %s", why);
        return {};
    }
    auto uniform = [id](const char* name) { return glGetUniformLocation(id, name); };
    return {id, uniform("eye"), uniform("view"), uniform("grey"), uniform("threshold")};
}

void useProgram(const Shader* shader) {
    gContext.used = gContext.plain;
    if (shader) {
        // Never destroyed, as the context isn't.
        static auto& bySource = *new std::map<std::string, Program>;
        // A source that fails keeps its entry with id 0: it is logged once, and its batches are
        // drawn with the plain program.
        auto [known, isNew] = bySource.try_emplace(shader->getSource());
        if (isNew) known->second = link(shader->getSource().c_str());
        if (known->second.id) gContext.used = known->second;
    }
    glUseProgram(gContext.used.id);
    // Also covers a missing shader, which must not be touched below.
    if (gContext.used.id == gContext.plain.id) return;
    for (auto& [name, values] : shader->getUniforms()) {
        // A name that the program doesn't use gives -1, which is ignored. One value is set as a
        // float, otherwise the first two as a vec2.
        GLint place = glGetUniformLocation(gContext.used.id, name.c_str());
        (values.size() == 1 ? glUniform1fv : glUniform2fv)(place, 1, values.data());
    }
}

bool prepareProgram() {
    gContext.plain = link(kPixelShader);
    if (!gContext.plain.id) return false;

    // The one vertex and the one index buffer stay bound for good.
    GLuint buffers[2];
    glGenBuffers(2, buffers);
    glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
    for (GLuint attribute : {0, 1, 2})
        glEnableVertexAttribArray(attribute);

    // White times the tint is the tint itself, so plain colours need no program of their own.
    uint32_t pixel = 0xffffffff;
    glGenTextures(1, &gContext.white);
    glBindTexture(GL_TEXTURE_2D, gContext.white);
    // The default filter wants mipmaps; without them the texture would count as incomplete and
    // read as black.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, &pixel);
    return true;
}

bool openContext(const char* title, int width, int height, uint32_t flags) {
    // SDL doesn't wrap the main function here, so it has to be told that it may start.
    SDL_SetMainReady();
    // Leaves interrupt and terminate signals to the program; SDL would turn them into quit events.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    // 8 bits hold levels up to 255.
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    int middle = SDL_WINDOWPOS_CENTERED;
    gContext.window = SDL_CreateWindow(title, middle, middle, width, height, SDL_WINDOW_OPENGL | flags);
    if (gContext.window && SDL_GL_CreateContext(gContext.window) && prepareProgram()) {
        // Textures may outlive the driver when the program ends.
        std::atexit([] { gContext.alive = false; });
        return gContext.alive = true;
    }
    // Shuts video down again, so that start can still try with another driver after openWindow has
    // failed.
    if (gContext.window) SDL_DestroyWindow(gContext.window);
    gContext.window = nullptr;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    return false;
}

// The table is indexed by the enum's value, so the two must keep the same order.
GLenum factor(BlendFactor factor) {
    constexpr GLenum kFactors[] = {GL_ZERO,      GL_ONE,
                                   GL_SRC_COLOR, GL_ONE_MINUS_SRC_COLOR,
                                   GL_DST_COLOR, GL_ONE_MINUS_DST_COLOR,
                                   GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA,
                                   GL_DST_ALPHA, GL_ONE_MINUS_DST_ALPHA};
    return kFactors[static_cast<int>(factor)];
}

// Clip shapes change only the stencil buffer, and what is drawn Inside shows only where the buffer
// equals the level. At level 1, Raise turns 1 into 2, Lower turns 1 into 0, and Reset brings
// whatever is above 1 back to 1.
void setStencil(const Stencil& stencil) {
    using Mode = Stencil::Mode;
    bool shows = stencil.mode == Mode::Off || stencil.mode == Mode::Inside;
    glColorMask(shows, shows, shows, shows);
    // Set before the return below, as the shader compares with it even when no clip is on.
    glUniform1f(gContext.used.threshold, stencil.threshold);
    if (stencil.mode == Mode::Off) {
        glDisable(GL_STENCIL_TEST);
        return;
    }
    glEnable(GL_STENCIL_TEST);
    glStencilFunc(stencil.mode == Mode::Reset ? GL_LESS : GL_EQUAL, stencil.level, 0xff);
    GLenum change = stencil.mode == Mode::Raise   ? GL_INCR
                    : stencil.mode == Mode::Lower ? GL_DECR
                    : stencil.mode == Mode::Reset ? GL_REPLACE
                                                  : GL_KEEP;
    glStencilOp(GL_KEEP, GL_KEEP, change);
}

// Maps the stage to -1 to 1. With a stage from 0 to 960 and the middle at 480, the scale is 2 /
// 960 and the shift 0, so 960 lands on 1. Surfaces are drawn upside down, so that their row 0 is
// the upper edge, as in a picture file.
void setCamera(const Camera& camera, bool upsideDown) {
    float x = 2 / camera.stage.width, y = 2 / camera.stage.height;
    float shiftX = (camera.middle.x - camera.stage.x) * x - 1,
          shiftY = (camera.middle.y - camera.stage.y) * y - 1;
    float turn = upsideDown ? -1 : 1;
    glUniform3f(gContext.used.eye, camera.middle.x, camera.middle.y, camera.eye);
    glUniform4f(gContext.used.view, x, y * turn, shiftX, shiftY * turn);
}

// OpenGL ES 2 can't add an offset to indices, so the attributes are moved instead. Each batch's
// 16-bit indices count from its first vertex, and all batches together may have more vertices than
// 65536.
void setVertices(int first) {
    size_t start = first * sizeof(Vertex);
    auto at = [start](size_t offset) { return reinterpret_cast<const void*>(start + offset); };
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, x)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, u)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, tint)));
}

void clear(Rgb color, int opacity) {
    // The colour is multiplied by the opacity: red 255 at opacity 51 becomes 0.2, with alpha 0.2.
    float alpha = opacity / 255.0f, part = alpha / 255;
    // glClear obeys the scissor and the colour mask, which the last batch may have left narrow or
    // off.
    glDisable(GL_SCISSOR_TEST);
    glColorMask(true, true, true, true);
    glClearColor(color.r * part, color.g * part, color.b * part, alpha);
    glClearStencil(0);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

}  // namespace

// --- the context

bool Gpu::openWindow(const std::string& title, Size size) {
    auto width = static_cast<int>(size.width), height = static_cast<int>(size.height);
    if (gContext.window) {
        // The hidden window belongs to the offscreen driver and can't be shown later.
        if (!gContext.visible) return false;
        SDL_SetWindowTitle(gContext.window, title.c_str());
        SDL_SetWindowSize(gContext.window, width, height);
        SDL_ShowWindow(gContext.window);
        return true;
    }
#ifndef __ANDROID__
    // Left to itself, SDL would take the bare console of a server.
    const bool x11 = std::getenv("DISPLAY"), wayland = std::getenv("WAYLAND_DISPLAY");
    if (!x11 && !wayland) return false;
    // With both at hand x11 is tried first, then wayland.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, !wayland ? "x11" : x11 ? "x11,wayland" : "wayland");
#endif
    gContext.visible =
        openContext(title.c_str(), width, height, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!gContext.visible) logInfo("screen", "no window: %s", SDL_GetError());
    return gContext.visible;
}

SDL_Window* Gpu::getWindow() {
    return gContext.visible ? gContext.window : nullptr;
}

Size Gpu::getWindowPixels() {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(gContext.window, &width, &height);
    return {static_cast<float>(width), static_cast<float>(height)};
}

void Gpu::closeWindow() {
    // Only hidden, since the context and its textures are still needed; openWindow shows it again.
    if (gContext.visible) SDL_HideWindow(gContext.window);
}

bool Gpu::start() {
    if (gContext.alive || gContext.failed) return gContext.alive;
    // The override wins over the drivers that openWindow has asked for and over the environment.
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    gContext.failed = !openContext("", 16, 16, SDL_WINDOW_HIDDEN);
    if (gContext.failed) logError("screen", "nothing can be drawn on this machine: %s", SDL_GetError());
    return !gContext.failed;
}

bool Gpu::isAlive() {
    return gContext.alive;
}

// --- drawing

void Gpu::draw(const Batcher& batcher, const Surface* surface) {
    auto& batches = batcher.getBatches();
    if (batches.empty()) return;
    auto& vertices = batcher.getVertices();
    auto& indices = batcher.getIndices();
    auto& camera = batcher.getCamera();
    auto height = static_cast<int>(camera.pixels.height);
    glBindFramebuffer(GL_FRAMEBUFFER, surface ? surface->getFramebuffer() : 0);
    glViewport(0, 0, static_cast<int>(camera.pixels.width), height);
    glEnable(GL_SCISSOR_TEST);
    glEnable(GL_BLEND);
    glBufferData(GL_ARRAY_BUFFER, vertices.size() * sizeof(Vertex), vertices.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size() * sizeof(uint16_t), indices.data(), GL_STREAM_DRAW);

    // Null stands for nothing known, so that the first batch sets everything.
    const Batch* before = nullptr;
    for (auto& batch : batches) {
        if (!before || batch.shader.get() != before->shader.get()) {
            useProgram(batch.shader);
            setCamera(camera, surface);
            before = nullptr;  // each program has uniforms of its own
        }
        // The attributes point into the buffer, so they need setting only when the first vertex
        // moves.
        if (!before || batch.firstVertex != before->firstVertex) setVertices(batch.firstVertex);
        if (!before || batch.stencil != before->stencil) setStencil(batch.stencil);
        if (!before || batch.grey != before->grey) glUniform1f(gContext.used.grey, batch.grey);
        if (!before || batch.blend != before->blend)
            glBlendFunc(factor(batch.blend.source), factor(batch.blend.target));
        if (!before || batch.clip != before->clip) {
            auto [x, y, w, h] = batch.clip;
            // OpenGL counts rows from the bottom, clips from the top: in a window 600 high, a clip
            // at 50 with height 100 starts at 450. On a surface, which is upside down, the two
            // agree.
            glScissor(x, surface ? y : height - y - h, w, h);
        }
        if (auto* texture = static_cast<PixelTexture*>(batch.texture.get()))
            texture->bind();
        else
            glBindTexture(GL_TEXTURE_2D, gContext.white);
        // With an index buffer bound, the pointer is an offset in bytes into it.
        glDrawElements(GL_TRIANGLES, batch.indexCount, GL_UNSIGNED_SHORT,
                       reinterpret_cast<const void*>(batch.firstIndex * sizeof(uint16_t)));
        before = &batch;
    }
}

void Gpu::clearWindow() {
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    clear({0, 0, 0}, 255);
}

void Gpu::showWindow() {
    SDL_GL_SwapWindow(gContext.window);
}

// --- surfaces

Surface* Surface::create(int width, int height) {
    // The context has to be there before the constructor, which calls OpenGL at once.
    if (width <= 0 || height <= 0 || !Gpu::start()) return nullptr;
    auto* surface = new Surface(width, height);
    glBindFramebuffer(GL_FRAMEBUFFER, surface->mFramebuffer);
    bool complete = glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
    if (!complete) logError("screen", "no picture of %d x %d can be drawn on", width, height);
    return handOver(surface, complete);
}

Surface::Surface(int width, int height) : PixelTexture({width, height, {}}) {
    bind();
    glGenFramebuffers(1, &mFramebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, mFramebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, mId, 0);
    glGenRenderbuffers(1, &mStencil);
    glBindRenderbuffer(GL_RENDERBUFFER, mStencil);
    // Depth and stencil are packed into one buffer, which is therefore attached at both points,
    // though only the stencil is used.
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8_OES, width, height);
    for (GLenum part : {GL_DEPTH_ATTACHMENT, GL_STENCIL_ATTACHMENT})
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, part, GL_RENDERBUFFER, mStencil);
    // New storage has undefined contents; this makes it transparent, with the stencil at 0.
    clear({0, 0, 0}, 0);
}

Surface::~Surface() {
    // Once the context is gone there is nothing left to delete, and OpenGL must not be called.
    if (!Gpu::isAlive()) return;
    glDeleteFramebuffers(1, &mFramebuffer);
    glDeleteRenderbuffers(1, &mStencil);
}

void Surface::clear(Rgb color, int opacity) {
    glBindFramebuffer(GL_FRAMEBUFFER, mFramebuffer);
    engine::clear(color, opacity);
}

// Waits until the GPU has finished drawing, so it is slow. The rows come with the upper edge
// first, because draw turns surfaces upside down.
Pixels Surface::read(int x, int y, int width, int height) const {
    Pixels pixels{width, height, std::vector<uint8_t>(size_t(width) * height * 4)};
    glBindFramebuffer(GL_FRAMEBUFFER, mFramebuffer);
    glReadPixels(x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.bytes.data());
    return pixels;
}

bool Surface::save(const std::string& fullPath) const {
    return read(0, 0, static_cast<int>(mSize.width), static_cast<int>(mSize.height)).save(fullPath);
}

int Surface::getAlphaAt(int x, int y) const {
    // Outside the surface counts as transparent. Inside, each call reads a single pixel back from
    // the GPU, which is too slow for going over a whole picture.
    if (x < 0 || y < 0 || x >= mSize.width || y >= mSize.height) return 0;
    return read(x, y, 1, 1).bytes[3];
}

}  // namespace engine
