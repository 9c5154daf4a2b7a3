// Reads an authored file. `name` is what messages call it. Gives nothing, with a message, for an empty
// or unreadable one.
#pragma once

#include "packer/Problems.h"

namespace packer {

Source readYaml(const std::string& text, const std::string& name, Problems&);

}
