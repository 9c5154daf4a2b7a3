#include "tools/debug/story/SequencerLog.h"

#include "dialogue/sequencer/Sequencer.h"
#include "engine/base/Text.h"
#include "engine/scene/Time.h"
#include "lobby/life/SequencerCommandDoAction.h"

namespace game {

DESCRIBE(SequencerLog) {
    d.base<BaseDebugTool>();
    d.field("currentLabel", &SequencerLog::currentLabel);
    d.call("ActivateTool", &SequencerLog::toolAction);
}

void SequencerLog::onEnable() {
    BaseDebugTool::onEnable();
    listen(Sequencer::onActiveCommandChanged, {this, &SequencerLog::addCommand});
}

void SequencerLog::toolAction() {
    node()->setActive(!node()->isActive());
    completeAction();
}

void SequencerLog::addCommand(const Ref<SequencerCommand>& command, const std::string& name) {
    listOfCommands_.push_back({command, name, Time::real()});
}

void SequencerLog::displayLogList() {
    std::erase_if(listOfCommands_, [](auto& one) { return !one.command || !one.command->isPlaying(); });
    std::string text;
    for (auto one = listOfCommands_.rbegin(); one != listOfCommands_.rend(); ++one) {
        auto action = one->command.as<SequencerCommandDoAction>(); // says who does what
        text = Text::format("{0} {1}: {2:0.0}\n", text, action ? action->getDebugInfo() : one->commandName,
                            Time::real() - one->commandStartTime);
    }
    if (listOfCommands_.size() > lengthOfQueue) text = Text::format("{0}\n ................", text);
    if (currentLabel) currentLabel->text = text;
}

}
