// What is seen in the scene of the sky, and what can be touched there. DarkModeController tells it what to show.
#pragma once

#include "core/i18n/UILocalize.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "live/darkmode/ConstellationComponent.h"
#include "live/darkmode/DarkModePlayButton.h"
#include "live/darkmode/DarkModeRewardProgressBar.h"
#include "live/events/framework/ClickableSceneNodeTutorial.h"

namespace game {

class DarkModeController;

class DarkMode : public Scriptlet, public virtual IBackButtonReceiver {
public:
    static constexpr const char *infoPopup = "DarkMode/DarkModeInfo", *closePopup = "DarkMode/DarkModeClosed";

    Ref<SceneNode> constellationsParent;
    Ref<CanvasGroup> controls; // all but the way back
    Ref<Button> nextConstellationButton, prevConstellationButton;
    std::vector<Ref<Button>> lastConstellationButtons, firstConstellationButtons;
    Ref<UILocalize> constellationName, constellationDescription;
    Ref<DarkModeRewardProgressBar> progressBar;
    Ref<SceneNode> cursorBlueprint; // on the next star
    Ref<DarkModePlayButton> icon;
    Ref<SceneNode> hardLvlButtonImage, nextButtonNotify; // these and the next ones may be missing
    Ref<SceneNode> smallBlob, bigBlob;                   // say that all is lit, and more about it
    Ref<ClickableSceneNodeTutorial> firstStartTutorial, newConstellationTutorial;
    std::vector<Ref<SceneNode>> starParticles; // far stars, that come out last
    float particlesOnDelay = 0.5f;             // seconds

    // Nothing but the way back can be touched as long as the token lives.
    [[nodiscard]] Lock lockControls() { return busy_.lock(); }

    void openConstellation(const Ref<SceneNode>& blueprint, const std::vector<int>& levelsOfStars);
    void setupConstellation(int currentLvl, int currentStar, const std::string& nameKey,
                            const std::string& descriptionKey);
    void setupCompletedConstellation(const std::string& nameKey, const std::string& descriptionKey);
    const Ref<ConstellationComponent>& constellation() const { return constellation_; }
    Steplet constellationCompleteAnimation();
    void clearCursor();

    void showPlayButton(bool isShown) { icon->node()->setActive(isShown); }
    void showIconCursor();
    void keepWayBackOpen(); // while a hand points somewhere
    void markHardLevel(bool isHard);
    void activateButtons(bool next, bool previous, bool first, bool last);
    void showNextButtonNotify(bool isShown);
    void showInfoBlobSmall(bool isShown);
    void showInfoBlobBig();
    void openInfoPopup();

    void onNextConstellationButton();
    void onPrevConstellationButton();
    void openFirstConstellationClick();
    void openLastConstellationClick();
    void onBackButton();

    bool backButtonReceive() override;
    void onCreate() override;
    void onStart() override;
    void onEnable() override;
    void onDisable() override;
    static void describe(Describe<DarkMode>&);

private:
    Steplet showParticles();
    void setTexts(const std::string& nameKey, const std::string& descriptionKey);
    void leave(void (DarkModeController::*way)()); // the constellation that is seen

    Ref<ConstellationComponent> constellation_;
    Lockable busy_;
};

}
