// The commands of cut-scenes that play now, the newest first, each with its seconds.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"
#include "engine/ui/Label.h"
#include "tools/debug/BaseDebugTool.h"

namespace game {

class SequencerLog : public BaseDebugTool {
public:
    static constexpr size_t lengthOfQueue = 10;

    Ref<Label> currentLabel;

    void toolAction() override; // comes and goes
    void addCommand(const Ref<SequencerCommand>& command, const std::string& name);
    void displayLogList();

    void onEnable() override;
    void onFrame() override { displayLogList(); }
    static void describe(Describe<SequencerLog>&);

private:
    struct Command {
        Ref<SequencerCommand> command;
        std::string commandName;
        double commandStartTime; // in real time
    };
    std::vector<Command> listOfCommands_;
};

}
