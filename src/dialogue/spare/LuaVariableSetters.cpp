/*
 * Writes numbers into the story's variables when the scene's components start, either the player's
 * level or a fixed list.
 */
#include "dialogue/spare/LuaVariableSetters.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/ILevelManager.h"
#include "data/entities/Player.h"
#include "dialogue/DialogueLua.h"

namespace game {

DESCRIBE(UDPasserCap) {
    d.base<Scriptlet>();
    d.field("varName", &UDPasserCap::varName);
}
DESCRIBE(FakeUDSetterForLuaBase::Variable) {
    d.field("name", &FakeUDSetterForLuaBase::Variable::name);
    d.field("value", &FakeUDSetterForLuaBase::Variable::value);
}
DESCRIBE(FakeUDSetterForLuaBase) {
    d.base<Scriptlet>();
    d.field("variables", &FakeUDSetterForLuaBase::variables);
}

void UDPasserCap::onStart() {
    // A level of 0 is not written, so the variable keeps whatever it had.
    if (int level = Player::level()) DialogueLua::setVariable(varName, level);
}

void FakeUDSetterForLuaBase::onStart() {
    // They are written in the order of the list; if a name occurs twice, the later value stays.
    for (auto& variable : variables) DialogueLua::setVariable(variable.name, variable.value);
}

}
