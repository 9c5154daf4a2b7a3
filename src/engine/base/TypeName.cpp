/*
 * Demangles a type's C++ name and strips known name spaces wherever they occur:
 * "engine::Ref<engine::SceneNode>" becomes "Ref<SceneNode>".
 */
#include "engine/base/TypeName.h"

#include "engine/base/Text.h"

#include <cxxabi.h>

namespace engine {

std::string typeName(const std::type_info& type) {
    int status = 0;
    // The demangler allocates with malloc(), so free() must release its result.
    std::unique_ptr<char, decltype(&std::free)> text(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), &std::free);
    std::string name = status == 0 ? text.get() : type.name();
    for (const char* space : {"engine::", "game::", "(anonymous namespace)::"})
        name = Text::replace(name, space, "");
    return name;
}

}
