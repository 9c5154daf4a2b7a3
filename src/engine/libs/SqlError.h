// Why the database refused, with the result code of SQLite (13: disk full, 8: read-only, 11 and 26: damaged
// file).
#pragma once

#include "engine/base/Error.h"

namespace engine {

class SqlError : public Error {
public:
    SqlError(int code, std::string text) : Error(std::move(text)), code_(code) {}
    int code() const { return code_; }

private:
    int code_;
};

}
