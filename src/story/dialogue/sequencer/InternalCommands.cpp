#include "story/dialogue/sequencer/InternalCommands.h"

#include "core/log/DebugConsole.h"
#include "story/dialogue/DialogueLua.h"
#include "story/dialogue/sequencer/SequencerTools.h"

namespace game {

namespace {

using Args = std::vector<std::string>;

double setVariable(Sequencer&, const Args& args) {
    if (args.size() < 2)
        DebugConsole::log("Parlivo: Sequencer: SetVariable(variableName, value) requires two parameters",
                          LogType::Warning);
    else
        DialogueLua::setVariable(args[0], SequencerTools::toValue(args[1]));
    return 0;
}

}

std::optional<double> InternalCommands::run(Sequencer& sequencer, const std::string& name,
                                            const std::vector<std::string>& args) {
    static const std::map<std::string_view, double (*)(Sequencer&, const Args&)> commands{
        {"SetVariable", setVariable},
    };
    auto found = commands.find(name);
    return found == commands.end() ? std::optional<double>() : found->second(sequencer, args);
}

}
