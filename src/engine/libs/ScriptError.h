// A script that can't be read, or that failed while it ran.
#pragma once

#include "engine/base/Error.h"

namespace engine {

class ScriptError : public Error {
public:
    using Error::Error;
};

}
