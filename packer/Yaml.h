#pragma once

#include "packer/Problems.h"

namespace packer {

// Reads an authored file. `name` is what messages call it. What can't be read is reported and left out.
Source readYaml(const std::string& text, const std::string& name, Problems&);

}
