// A table of the scripts, by reference: it stays the same table, also when its name is given to another one.
#pragma once

#include "engine/base/Value.h"

namespace engine {

// The nil of the scripts, which is told apart from no value at all.
struct ScriptNil {};

class ScriptTable {
public:
    ScriptTable() = default; // absent
    explicit operator bool() const { return handle_ != nullptr; }

    // Nil for an unknown key, nothing when the table is absent.
    Value get(const Value& key) const;
    // Nothing and nil take the key out. An absent table throws ScriptError.
    void set(const Value& key, const Value& value) const;
    // Numbers before texts, each in rising order; other keys are left out.
    std::vector<Value> keys() const;

private:
    friend class ScriptState;
    struct Handle;
    explicit ScriptTable(std::shared_ptr<const Handle> handle) : handle_(std::move(handle)) {}

    std::shared_ptr<const Handle> handle_;
};

}
