/*
 * Each call reaches the interpreter through the weak pointer in the handle, so a table may outlive
 * its ScriptState: reading then yields nothing, while writing throws.
 */
#include "engine/libs/ScriptError.h"
#include "engine/libs/ScriptState.h"

namespace engine {

ScriptTable::Handle::~Handle() {
    // When the interpreter has gone first, there is no reference left to give back.
    if (auto owner = state.lock()) owner->forget(reference);
}

Value ScriptTable::get(const Value& key) const {
    auto state = handle_ ? handle_->state.lock() : nullptr;
    return state ? state->get(handle_->reference, key) : Value();
}

void ScriptTable::set(const Value& key, const Value& value) const {
    auto state = handle_ ? handle_->state.lock() : nullptr;
    if (!state) throw ScriptError("there is no such table");
    state->set(handle_->reference, key, value);
}

std::vector<Value> ScriptTable::keys() const {
    auto state = handle_ ? handle_->state.lock() : nullptr;
    return state ? state->keys(handle_->reference) : std::vector<Value>();
}

}
