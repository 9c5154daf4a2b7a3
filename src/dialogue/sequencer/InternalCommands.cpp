/*
 * Looks a command up by its name and runs it on the spot: story variables, gold, and what the
 * dialogue UI shows. A name that isn't in the table goes on to SceneCommands, and when that has
 * nothing either, the empty result makes the Sequencer create a command object. The UI is asked
 * for on each call, and without one the picture and gesture commands do nothing.
 */
#include "dialogue/sequencer/InternalCommands.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/Resources.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/lines/IDialogueUI.h"
#include "dialogue/sequencer/SceneCommands.h"
#include "dialogue/sequencer/SequencerTools.h"
#include "goods/claims/PlayerWallet.h"

namespace game {

namespace {

using Args = std::vector<std::string>;

double setVariable(Sequencer&, const Args& args) {
    if (args.size() < 2)
        DebugConsole::log("Parlivo: Sequencer: SetVariable(variableName, value) requires two parameters",
                          LogType::Warning);
    else
        DialogueLua::setVariable(args[0], SequencerTools::toValue(args[1]));
    // Zero also after a failure: the command was recognised and is over, while an empty result
    // would mean that its name is unknown here.
    return 0;
}

double addVariable(Sequencer&, const Args& args) {
    std::string name = SequencerTools::getParameter(args, 0);
    // A variable that is missing or no whole number counts as 0, and the step is 1 when none is
    // given: with 4 stored, AddVariable(coins) stores 5 and AddVariable(coins,3) stores 7.
    int now = Text::parse<int>(DialogueLua::getVariable(name)).value_or(0);
    DialogueLua::setVariable(name, now + SequencerTools::getParameterAs(args, 1, 1));
    return 0;
}

// Once for each player, also when two devices tell the story: that it was given is remembered under the second argument.
double giveGold(Sequencer&, const Args& args) {
    std::string gift = SequencerTools::getParameter(args, 1);
    auto gold = PlayerWallet::of(Resources::goldResourceName);
    // Without the resource it leaves before the variable is set, so a later run can still give the
    // gold.
    if (!gold || !DialogueLua::getVariable(gift).empty()) return 0;
    int amount = SequencerTools::getParameterAs(args, 0, 0);
    PlayerWallet::apply(Claims::givenOnce(gold->createModificationByValue(amount), gift));
    DialogueLua::setVariable(gift, true);
    return 0;
}

double setBack(Sequencer&, const Args& args) {
    auto ui = S::di<IDialogueUI>();
    std::string picture = SequencerTools::getParameter(args, 0);
    // No picture named means that the present one is taken away.
    if (ui && picture.empty())
        ui->unsetBack();
    else if (ui && !ui->setBack(picture))
        DebugConsole::log("Failed to set back " + picture, LogType::Error);
    return 0;
}
double showThing(Sequencer&, const Args& args) {
    if (auto ui = S::di<IDialogueUI>()) ui->showThing(SequencerTools::getParameter(args, 0), true);
    return 0;
}
double hideThing(Sequencer&, const Args& args) {
    if (auto ui = S::di<IDialogueUI>()) ui->showThing(SequencerTools::getParameter(args, 0), false);
    return 0;
}
double gesture(Sequencer&, const Args& args) {
    if (auto ui = S::di<IDialogueUI>())
        ui->playGesture(SequencerTools::getParameter(args, 0), SequencerTools::getParameter(args, 1));
    return 0;
}

}

std::optional<double> InternalCommands::run(Sequencer& sequencer, const std::string& name,
                                            const std::vector<std::string>& args) {
    static const std::map<std::string_view, double (*)(Sequencer&, const Args&)> commands{
        {"SetVariable", setVariable}, {"AddVariable", addVariable}, {"GiveGold", giveGold},
        {"SetBack", setBack},         {"ShowThing", showThing},     {"HideThing", hideThing},
        {"Gesture", gesture},
    };
    auto found = commands.find(name);
    return found == commands.end() ? SceneCommands::run(sequencer, name, args)
                                   : found->second(sequencer, args);
}

}
