#include "live/spare/AbstractTournamentIdleScenario.h"

#include "core/registry/SceneComponentProvider.h"
#include "live/tournaments/core/TournamentControllerWithSubTargets.h"

namespace game {

DESCRIBE(AbstractTournamentIdleScenario) { d.base<Scriptlet>().implements<IScenarioItem>(); }

void AbstractTournamentIdleScenario::onEnable() {
    auto queue = S::di<LobbyIdleScenario>();
    if (queue && controller_) queue->addIdle(Service<IScenarioItem>(this), isHighPriority());
}

namespace {

class IntroductionTournamentIdleScenario : public AbstractTournamentIdleScenario {
public:
    bool isPopupScenario() const override { return true; }
    bool isHighPriority() const override { return true; }
    bool checkCondition() override { return controller()->is(States::Introduction); }
    void execute() override { controller()->openIntroduction(finishExecute()); }
    static void describe(Describe<IntroductionTournamentIdleScenario>&);
};

class StartConversationTournamentIdleScenario : public AbstractTournamentIdleScenario {
public:
    bool isPopupScenario() const override { return false; }
    bool checkCondition() override { return controller()->windows()->needToShowStartConversation(); }
    void execute() override { controller()->windows()->showStartConv(finishExecute()); }
    static void describe(Describe<StartConversationTournamentIdleScenario>&);
};

class FinishConversationTournamentIdleScenario : public AbstractTournamentIdleScenario {
public:
    bool isPopupScenario() const override { return false; }
    bool checkCondition() override { return controller()->windows()->needToShowFinishConversation(); }
    void execute() override { controller()->windows()->showFinishConv(finishExecute()); }
    static void describe(Describe<FinishConversationTournamentIdleScenario>&);
};

class LeaderboardTournamentIdleScenario : public AbstractTournamentIdleScenario {
public:
    bool isPopupScenario() const override { return false; }
    bool checkCondition() override {
        return controller()->is(States::Rewarding) || controller()->showLeaderboard;
    }
    void execute() override { controller()->openLeaderboardPopup({}, finishExecute()); }
    static void describe(Describe<LeaderboardTournamentIdleScenario>&);
};

class LeagueUpdateTournamentIdleScenario : public AbstractTournamentIdleScenario {
public:
    bool isPopupScenario() const override { return true; }
    bool checkCondition() override { return controller()->is(States::LeagueUpdate); }
    void execute() override {
        auto& windows = controller()->windows();
        windows->openTournamentPopup(windows->leagueUpdatePopup, {}, finishExecute());
    }
    static void describe(Describe<LeagueUpdateTournamentIdleScenario>&);
};

class RewardPopupTournamentIdleScenario : public AbstractTournamentIdleScenario {
public:
    bool isPopupScenario() const override { return false; }
    bool checkCondition() override {
        return controller().as<TournamentControllerWithSubTargets>() &&
               controller()->is(States::Qualifying) && controller()->isInGroup();
    }
    void execute() override { controller()->openRewardPopup({}, finishExecute()); }
    static void describe(Describe<RewardPopupTournamentIdleScenario>&);
};

DESCRIBE(IntroductionTournamentIdleScenario) { d.base<AbstractTournamentIdleScenario>(); }
DESCRIBE(StartConversationTournamentIdleScenario) { d.base<AbstractTournamentIdleScenario>(); }
DESCRIBE(FinishConversationTournamentIdleScenario) { d.base<AbstractTournamentIdleScenario>(); }
DESCRIBE(LeaderboardTournamentIdleScenario) { d.base<AbstractTournamentIdleScenario>(); }
DESCRIBE(LeagueUpdateTournamentIdleScenario) { d.base<AbstractTournamentIdleScenario>(); }
DESCRIBE(RewardPopupTournamentIdleScenario) { d.base<AbstractTournamentIdleScenario>(); }

}

}
