/*
 * Turns the name of a command into a class, and the class into a component of a node. Types that
 * were added are asked before the described ones, so an added one wins.
 */
#include "dialogue/sequencer/SequencerCommandFactory.h"

#include "engine/scene/SceneNode.h"

namespace game {

// The map is made at the first call, so a command can be added even while other statics are being
// set up.
std::map<std::string, const Type*>& SequencerCommandFactory::added() {
    static std::map<std::string, const Type*> types;
    return types;
}

const Type* SequencerCommandFactory::findSequencerCommandType(const std::string& commandName) {
    if (auto found = added().find(commandName); found != added().end()) return found->second;
    const Type* type = Type::find("SequencerCommand" + commandName);
    // An empty name would otherwise find the base class by the bare prefix.
    return !commandName.empty() && type && type->isA(Type::of<SequencerCommand>()) && type->canMake()
               ? type
               : nullptr;
}

Ref<SequencerCommand> SequencerCommandFactory::createCommand(const std::string& commandName,
                                                             SceneNode& node) {
    const Type* type = findSequencerCommandType(commandName);
    return type ? Ref<Scriptlet>(node.add(*type)).as<SequencerCommand>() : nullptr;
}

}
