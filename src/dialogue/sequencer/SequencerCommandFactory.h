// Finds the class of a command by its name: a described one called "SequencerCommand" and the name, in whatever folder,
// or one that was added under another name.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"

namespace game {

class SequencerCommandFactory {
public:
    // This class from now on serves the command, also one that had another class.
    template<class Command> static void addCommand(const std::string& commandName) {
        added()[commandName] = &Type::of<Command>();
    }
    static const Type* findSequencerCommandType(const std::string& commandName); // null: there is none
    // A new component of the node; absent when nothing serves the command.
    static Ref<SequencerCommand> createCommand(const std::string& commandName, SceneNode& node);

private:
    static std::map<std::string, const Type*>& added();
};

}
