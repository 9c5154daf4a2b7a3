// All goals of a level in a row. They come one after another.
#pragma once

#include "level/goals/WinCondition.h"
#include "presentation/popups/WinConditionView.h"

namespace game {

class LvlModel;

class WinConditionViews : public Scriptlet {
public:
    Ref<WinConditionView> sign; // the template for all
    float roomFor = 3;          // so many; more are smaller

    // Of a level that is to be played. Its board is loaded if need be; the answer comes when it is there.
    void showTargets(const std::shared_ptr<LvlModel>& level, Action<> shown = {});
    // Of one that was played: what is left, or with `areMarked` how much was done and a mark.
    void showGoals(const std::vector<std::shared_ptr<WinCondition>>& goals, bool areMarked);

    // Little is missing: a single thing, a tenth, or up to three things of many.
    static bool isNear(const std::vector<std::shared_ptr<WinCondition>>& goals);

    void onCreate() override;
    static void describe(Describe<WinConditionViews>&);

private:
    void showBoard();
    Ref<WinConditionView> add(const std::vector<std::string>& views, const std::string& count);
    void clear();

    std::shared_ptr<LvlModel> level_;
    Action<> shown_;
    std::vector<Ref<WinConditionView>> views_;
};

}
