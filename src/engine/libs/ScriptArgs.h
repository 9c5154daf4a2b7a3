// What a script gives to a function of ours.
#pragma once

#include "engine/base/Value.h"

namespace engine {

class ScriptArgs {
public:
    void add(Value value, std::string type) { args_.emplace_back(std::move(value), std::move(type)); }

    int count() const { return static_cast<int>(args_.size()); }
    // Beyond the last one: nothing, of the type "no value".
    const Value& operator[](int index) const { return at(index).first; }
    // In the words of the script language: "nil", "boolean", "number", "string", "table" or "function".
    const std::string& type(int index) const { return at(index).second; }

private:
    const std::pair<Value, std::string>& at(int index) const {
        static const std::pair<Value, std::string> none{{}, "no value"};
        return index >= 0 && index < count() ? args_[index] : none;
    }

    std::vector<std::pair<Value, std::string>> args_;
};

}
