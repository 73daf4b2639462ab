/*
 * Makes shaders from a file or from source text; the text is only stored here, so faults in it
 * don't show yet.
 */
#include "engine/draw/Shader.h"

#include "engine/base/Log.h"
#include "engine/system/Files.h"

namespace engine {

Shader* Shader::load(const std::string& path) {
    auto source = Files::read(path);
    if (!source) logError("picture", "%s: not found", path.c_str());
    return source ? create(*source) : nullptr;
}

Shader* Shader::create(const std::string& source) {
    auto* shader = new Shader;
    shader->mSource = source;
    return handOver(shader, true);
}

}  // namespace engine
