// The C++ name of a type, without our own name spaces: "Ref<SceneNode>".
#pragma once

namespace engine {

std::string typeName(const std::type_info& type);

}
