// Shows the hints of a level, each after so many moves, until the player skips them. Found through the scene's registry.
//
// In a level without any it tells of things that the player has never met. Others let it tell of what is beside the board.
#pragma once

#include "presentation/hints/LessonBlobController.h"
#include "presentation/hints/SimplifiedHints.h"

namespace game {

class HintBlobController : public LessonBlobController {
public:
    static constexpr int skipableThreshold = 2;                   // so many hints can't be skipped
    static constexpr const char* targetMessageKey = "tr_hint1_2"; // speaks of the goals, and of the moves …
    static constexpr const char* resourceMessageKey = "tr_hint4_1"; // … only of these

    Ref<SimplifiedHints> simplifiedHintsCollection; // optional

    void registerSession(const Ref<AbstractInGameCycleController>& session) override;
    // No hint of the level will follow. A hint that is due now, or shown, holds up boosts.
    bool isAllHintsAlreadyDisplayed() const { return isRegistered_ && hints_.empty() && !blob(); }
    bool isHintDue() { return blob() || isDue(); }

    // The next time that the player may move. `pref` remembers for ever that it was seen. The widget lights up.
    void explainOnce(const std::string& pref, const std::string& message, const Ref<UiRect>& widget = {});
    // The same, but it comes again in later levels until one is won in which it was seen. `explained` follows.
    void explainUntilWon(const std::string& pref, const std::string& message, const Ref<UiRect>& widget,
                         Action<> explained);

    void onCreate() override;
    static void describe(Describe<HintBlobController>&);

protected:
    std::optional<Lesson> due() override;
    void onShown(const Lesson& lesson) override;
    void onOver(const InGameHintBlob& blob) override;

private:
    struct News {
        std::string pref, message;
        Ref<UiRect> widget;
        bool countsWhenWon = false;
        Action<> explained = {};
    };
    void prepareHintQueue();
    bool isGood(const InGameHintNewModel& hint) const; // else says what is wrong
    void tell(News news);
    void onWon();
    void explain(const CellPosition& position) const;
    void blame(const CellPositions& covered) const;
    void tip(const std::string& message, const CellPositions& about) const;
    void lightWhatIsThere(InGameHintNewModel& hint) const;
    std::vector<Ref<SceneNode>> widgetsFor(const InGameHintNewModel& hint) const;

    std::deque<InGameHintNewModel> hints_;
    std::deque<News> news_;    // whatever move it is
    std::optional<News> told_; // the one that is shown
    std::vector<std::string> learntWhenWon_;
    bool isRegistered_ = false;
};

}
