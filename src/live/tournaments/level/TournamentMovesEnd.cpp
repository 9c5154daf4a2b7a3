/*
 * Tells what a win is worth before a level is lost, and lets the player switch that off.
 * TournamentLossProvider names the popup in the Prelose state and hands over its tournament as the
 * argument. show() then fills in the text and the cup, and onHide() stores the choice.
 */
#include "live/tournaments/level/TournamentMovesEnd.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "live/tournaments/core/ITournamentsManager.h"
#include "live/tournaments/kinds/AttemptTournamentInGameController.h"
#include "presentation/popups/MechanicPopupsProvidersContainer.h"
#include "ui/view/NumberText.h"

namespace game {

DESCRIBE(TournamentMovesEnd) {
    d.base<TournamentPopup>();
    d.field("checkBox", &TournamentMovesEnd::checkBox);
    d.field("about", &TournamentMovesEnd::about);
    d.field("cups", &TournamentMovesEnd::cups);
}

void TournamentMovesEnd::show() {
    auto level = controller().as<RuxaBaseTournamentController>()->inGameController();
    // The key is built from the tournament's name, so scoop_cup needs a text called
    // stake_scoop_cup.
    about->text = NumberText::within(
        Text::format(Localization::get("stake_" + controller()->nameOfTournament, level->winBrings()),
                     level->winBrings()));
    if (auto tries = std::dynamic_pointer_cast<AttemptTournamentInGameController>(level))
        cups->show(CupsView::Cups(tries->failedTries()));
}

void TournamentMovesEnd::onHide(PopupState previous, bool isSilent) {
    // Stored at each hiding, a silent one too. The box is turned round: ticked means that the
    // popup is not to be shown.
    if (auto tournament = controller().as<RuxaBaseTournamentController>())
        tournament->setShowPreLoseInfoPopup(!checkBox->isOn());
    TournamentPopup::onHide(previous, isSilent);
}

namespace {

class TournamentLossProvider : public IMechanicPopupProvider {
public:
    std::string getPopupName(GameState state, const LvlModel&) override {
        auto manager = D::i<ITournamentsManager>();
        // In other states the manager isn't asked, and the empty name stands for no popup.
        return state == GameState::Prelose && manager ? manager->getPreLoseInfoPopup(tournament_) : "";
    }
    PopupArguments popupArguments() const override { return {Value(tournament_)}; }
    static void describe(Describe<TournamentLossProvider>&);

private:
    Ref<BaseTournamentController> tournament_;
};

DESCRIBE(TournamentLossProvider) { d.base<IMechanicPopupProvider>().creates<IMechanicPopupProvider>(); }

}

}
