#pragma once

namespace engine {

// The C++ name of a type, without our own name spaces: "Ref<SceneNode>".
std::string typeName(const std::type_info& type);

}
