/*
 * Notes the addresses of the current calls and writes them as text.
 */
#include "engine/base/Stack.h"

#include "engine/base/Calls.h"

namespace engine {

Stack Stack::here(int skip) {
    Stack stack;
    // One more, for here() itself.
    stack.count_ = int(Calls::find(stack.calls_, skip + 1));
    return stack;
}

std::string Stack::toText() const { return Calls::toText({calls_.data(), size_t(count_)}); }

}
