#pragma once

#include "packer/Problems.h"

namespace packer {

// Reads an authored file. `name` is what messages call it. Gives nothing, with a message, for an empty
// or unreadable one.
Source readYaml(const std::string& text, const std::string& name, Problems&);

}
