// Shows the hints of a level, each after so many moves, until the player skips them. Goes on the session's node.
//
// The first bonus of each kind that the player ever gets is explained, too, and the first two that lie side by side.
#pragma once

#include "presentation/hints/InGameHintBlob.h"

namespace game {

class HintBlobController : public Scriptlet {
public:
    static constexpr int skipableThreshold = 2; // so many hints can't be skipped
    static constexpr const char *bombTutorialPref = "BombTutorial", *comboTutorialPref = "ComboTutorial";

    // Hints appear below `home`. Before the game starts.
    void registerSession(const Ref<FMInGameCycleController>& session, const Ref<SceneNode>& home);
    // The next time that the player may move. `pref` remembers for ever that it was seen. A hand points at the widget.
    void explainOnce(const std::string& pref, const std::string& message, const Ref<UiRect>& widget = {});
    // The same, but it comes again in later levels until one is won in which it was seen. `explained` follows.
    void explainUntilWon(const std::string& pref, const std::string& message, const Ref<UiRect>& widget,
                         Action<> explained);
    static bool isNew(const std::string& pref); // nobody has learnt it, and lessons are on
    bool isAllHintsAlreadyDisplayed() const { return hints_.empty() && !blob_; }

    void onDestroy() override;
    static void describe(Describe<HintBlobController>&);

private:
    struct News {
        std::string pref, message;
        Ref<UiRect> widget;
        bool countsWhenWon = false;
        Action<> explained = {};
    };

    void tell(News news);
    void prepareHints();
    static bool learn(const std::string& pref); // false: that is known already
    bool canBeDone(const InGameHintNewModel& hint) const;
    void onStartStep();
    std::string tutorialPref(IntVector2 bonus) const; // one for each kind
    std::optional<InGameHintNewModel> bonusLesson() const;
    void onBlobClosed(const Ref<InGameHintBlob>& blob);

    Ref<FMInGameCycleController> session_;
    Ref<SceneNode> home_;
    std::deque<InGameHintNewModel> hints_;
    std::deque<News> news_; // whatever move it is
    Ref<InGameHintBlob> blob_;
    Action<> explained_; // of the one that is shown
    std::vector<std::string> learntWhenWon_;
};

}
