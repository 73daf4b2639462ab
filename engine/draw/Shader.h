/// A fragment shader of one's own, for a sprite. Its source may declare and use
///     uniform sampler2D picture;  varying vec2 texel;  varying vec4 tint;
/// Colours, those that it gives too, are multiplied by their alpha. One that doesn't compile is logged, and the
/// picture is drawn plainly.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

namespace engine {

class Shader : public Ref {
public:
    using Uniforms = std::map<std::string, std::vector<float>>;

    /// Null when the file is missing: that is logged.
    static Shader* load(const std::string& path);
    static Shader* create(const std::string& source);

    void setUniform(const std::string& name, float value) { mUniforms[name] = {value}; }
    void setUniform(const std::string& name, Vec2 value) { mUniforms[name] = {value.x, value.y}; }
    const Uniforms& getUniforms() const { return mUniforms; }
    const std::string& getSource() const { return mSource; }

private:
    std::string mSource;
    Uniforms mUniforms;
};

}  // namespace engine
