/*
 * Text and stack lie in one shared block, so what() stays valid as long as any copy lives.
 */
#include "engine/base/Error.h"

namespace engine {

struct Error::Facts {
    std::string text;
    Stack stack;
};

Error::Error(std::string text) : facts_(new Facts{std::move(text), Stack::here(1)}) {}

const char* Error::what() const noexcept { return facts_->text.c_str(); }

std::string Error::stack() const { return facts_->stack.toText(); }

}
