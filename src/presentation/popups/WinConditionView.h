#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "level/goals/WinCondition.h"

namespace game {

class LvlModel;

// A goal of a level as popups and the lobby show it: what, how much, and whether it was reached.
class WinConditionView : public Scriptlet {
public:
    Ref<Image> elementPos;
    Ref<Label> countLabel;
    Ref<SceneNode> completeChecker, failChecker; // optional

    void Show(const std::string& view, const std::string& count);
    void Mark(bool isCompleted);

    static void describe(Describe<WinConditionView>&);
};

// All goals of a level in a row. They come one after another.
class WinConditionViews : public Scriptlet {
public:
    Ref<WinConditionView> sign; // the template for all

    // Of a level that is to be played. Its board is loaded if need be; the answer comes when it is there.
    void ShowTargets(const std::shared_ptr<LvlModel>& level, Action<> shown = {});
    // Of one that was played: what is left, or with `areMarked` how much was done and a mark.
    void ShowGoals(const std::vector<std::shared_ptr<WinCondition>>& goals, bool areMarked);

    void onCreate() override;
    static void describe(Describe<WinConditionViews>&);

private:
    void showBoard();
    Ref<WinConditionView> add(const std::string& view, const std::string& count);
    void clear();

    std::shared_ptr<LvlModel> level_;
    Action<> shown_;
    std::vector<Ref<WinConditionView>> views_;
};

}
