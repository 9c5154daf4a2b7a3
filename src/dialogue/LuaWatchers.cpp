/*
 * Keeps a list of watched expressions for each frequency and compares their values as text. Adding
 * an observer evaluates the expression at once, and that value is the baseline for the first
 * notification. notifyObservers() then evaluates the expressions of one list and calls back only
 * where the text differs.
 */
#include "dialogue/LuaWatchers.h"

namespace game {

// An expression that already begins with "return " is run as it stands. A faulty one gives an
// empty text, which is compared like any other value.
std::string LuaWatchers::valueOf(const std::string& expression) {
    return Lua::run(expression.starts_with("return ") ? expression : "return " + expression).asString();
}

void LuaWatchers::addObserver(const std::string& luaExpression, LuaWatchFrequency frequency,
                              LuaChanged luaChanged) {
    items(frequency).push_back(
        std::make_shared<Item>(luaExpression, valueOf(luaExpression), std::move(luaChanged)));
}

void LuaWatchers::removeObserver(const std::string& luaExpression, LuaWatchFrequency frequency,
                                 const LuaChanged& luaChanged) {
    // Expression and callback must both match; every matching entry in the list of this frequency
    // goes, duplicates too.
    std::erase_if(items(frequency), [&](auto& item) {
        return item->expression == luaExpression && item->luaChanged == luaChanged;
    });
}

void LuaWatchers::removeObservers(const std::string& luaExpression) {
    for (auto& items : items_)
        std::erase_if(items, [&](auto& item) { return item->expression == luaExpression; });
}

void LuaWatchers::removeAllObservers() {
    for (auto& items : items_) items.clear();
}

void LuaWatchers::notifyObservers(LuaWatchFrequency frequency) {
    // The copy shares its items with the real list, so new values are kept. One that is removed
    // during the loop stays alive and is still evaluated in this round.
    for (auto& item : std::vector(items(frequency))) { // they may take themselves off
        std::string value = valueOf(item->expression);
        if (value == item->currentValue) continue;
        // Stored before the call, so a callback that notifies again doesn't get the same change
        // twice.
        item->currentValue = value;
        item->luaChanged(item->expression, value);
    }
}

}
