// The night sky. From some level on the player finds an icon on the island that leads there; levels that were won are played
// there once more, by night, and each win is light for the stars. It knows the way there and back, which level is played, and
// what a win does once the sky is seen again. It is always there: IDarkMode finds it.
#pragma once

#include "app/scenes/SceneLoaderManager.h"
#include "core/ports/IDarkMode.h"
#include "live/darkmode/BaseInGameStateSubscriber.h"
#include "live/darkmode/DarkModeModel.h"
#include "live/events/framework/BaseSinglePlayerEvent.h"
#include "lobby/panels/BaseLobbyIcon.h"
#include "presentation/hud/LevelNameLabel.h"

namespace game {

class ClickableSceneNodeTutorial;
class DarkMode;

class DarkModeController : public BaseInGameStateSubscriber,
                           public virtual IDarkMode,
                           public virtual IGetTutorialInfo,
                           public virtual ISceneLoaderProvider,
                           public virtual IIngameLvlNameFactory {
public:
    static constexpr const char *sceneName = "fm_darkMode", *sceneTag = "darkmode", *eventName = "darkMode";

    std::vector<ConstellationRef> constellationsRefs;
    Ref<SceneLoaderFactory> sceneLoaderFactory; // on the way there, and to its levels
    PathAndBundleNamePair lobbyTutorialRef;     // a DarkModeStartTutorial
    std::vector<std::string> requiredBundleNames;

    DarkModeModel& model() { return *model_; }
    bool isReadyToActivate() const override;
    bool isActive() const; // the player is there, or in a level that was begun there

    // On the island.
    void setupIcon(const Ref<BaseLobbyIcon>& icon) override;
    void openDarkMode() override;

    // In the sky.
    void setView(const Ref<DarkMode>& view);
    void onBackButton();
    void onPlayLvlButton();
    void openFirstConstellation();
    void openLastConstellation(); // that is played
    void onNextConstellationButton();
    void onPrevConstellationButton();
    void iconCursorWasShowed() { model().setShowPlayButtonArrow(true); }
    void iconCursorWasHidden() { model().setShowPlayButtonArrow(false); }
    void debugAddLevels(int amount); // as if so many were won, until the constellation is lit
    void skipCurrentConstellation();

    // Of a level that it has started.
    bool hasStarted(const LvlModel& level) const override;
    std::string getLvlName() override { return Text::toText(globalStarNumber_); }

    bool isTutorialShowed(const std::string& name) const override;
    void setTutorialShowedValue(const std::string& name, bool value) override;
    Ref<SceneLoaderFactory> getSceneLoaderFactory(const std::string& scene) override;

    void onCreate() override;
    void onStart() override;
    static void describe(Describe<DarkModeController>&);

protected:
    bool isTargetLevel() const override;
    void onInGameLoaded() override;
    void onInGameWin() override;

private:
    Steplet init();
    void onBundleLoaded(const Ref<Bundle>&);
    void onReallyActivated();
    void tryShowLobbyTutorial();
    void showLobbyTutorial(const Action<>& done);
    void tryShowDarkModeTutorial();
    void tryShowNewConstellationTutorial();
    // Once. `over` follows its end.
    bool tryShow(const Ref<ClickableSceneNodeTutorial>& lesson, Action<> over = {});

    const ConstellationRef& refOf(const Constellation& constellation) const;
    Steplet openSky();
    Steplet updateView(); // shows the constellation that is to be seen
    void show(const Constellation& shown);
    void addRewards(const Constellation& shown);
    Steplet browse(const Constellation* next); // null: stays
    void updateViewComponentVisibility();

    Steplet playStarAnimations(Action<> done);
    Steplet addCompletedLevel(bool isWon);
    void pushConstellationAnalytics() const;
    Steplet setupLvlModel();
    void showClosePopup(const Action<>& done);
    Steplet debugAddLevelsSteplet(int amount);

    std::unique_ptr<DarkModeModel> model_;
    Ref<DarkMode> view_;
    Ref<BaseLobbyIcon> lobbyIcon_;
    std::shared_ptr<LvlModel> lvlModel_; // that is played next
    bool isBoardLoading_ = false;
    int globalStarNumber_ = 0; // its number in the constellation
};

}
