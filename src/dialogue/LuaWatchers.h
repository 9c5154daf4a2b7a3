// Tells who asks when the value of an expression has changed. Each is asked again when its moment is notified.
#pragma once

#include "dialogue/Lua.h"
#include "engine/base/Action.h"

namespace game {

enum class LuaWatchFrequency { EveryUpdate, EveryDialogueEntry, EndOfConversation };

class LuaWatchers {
public:
    using LuaChanged = Action<std::string, std::string>; // the expression and its new value

    void addObserver(const std::string& luaExpression, LuaWatchFrequency frequency, LuaChanged luaChanged);
    void removeObserver(const std::string& luaExpression, LuaWatchFrequency frequency,
                        const LuaChanged& luaChanged);
    void removeObservers(const std::string& luaExpression); // all who watch it
    void removeAllObservers(LuaWatchFrequency frequency) { items(frequency).clear(); }
    void removeAllObservers();
    void notifyObservers(LuaWatchFrequency frequency);

private:
    struct Item {
        Item(std::string expression, std::string value, LuaChanged luaChanged)
            : expression(std::move(expression)), currentValue(std::move(value)),
              luaChanged(std::move(luaChanged)) {}
        std::string expression, currentValue;
        LuaChanged luaChanged;
    };
    using Items = std::vector<std::shared_ptr<Item>>;
    Items& items(LuaWatchFrequency frequency) { return items_[size_t(frequency)]; }
    static std::string valueOf(const std::string& expression);

    std::array<Items, 3> items_;
};

}
