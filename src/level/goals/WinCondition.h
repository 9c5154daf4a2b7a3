// A goal of the running level: to destroy so many blocks or clear so many cells of some kinds, or to make cells.
//
// What counts flies to the goal's sign first, if anybody shows that; the goal is nearer only when it lands.
#pragma once

#include "level/session/grid/InGameGrid.h"

namespace game {

class WinCondition;

// Shows how something flies to its goal. Found in the scene's registry; without one everything lands at once.
class IGoalFlights {
public:
    virtual ~IGoalFlights() = default;
    // `landed` is called once.
    virtual void Fly(Vec3 from, const std::string& view, const WinCondition& goal, Action<> landed) = 0;
};

class WinCondition : public std::enable_shared_from_this<WinCondition> {
public:
    // Null for a kind that the game can't play.
    static std::shared_ptr<WinCondition> Create(const std::shared_ptr<WinConditionModel>& model,
                                                const Ref<InGameGrid>& grid);

    const std::shared_ptr<WinConditionModel> winConditionModel;
    int CurrentValue() const { return current_; }
    int RequiredValue() const { return required_; }
    int Remaining() const { return std::max(0, required_ - current_); }
    float Progress() const { return required_ ? float(current_) / float(required_) : 1; }
    bool checkOnWin() const { return current_ >= required_; }
    bool isFlying() const { return flying_ > 0; }
    bool isEnoughGenerated(int onGrid) const { return onGrid + flying_ + current_ >= required_; }

    bool IsCell() const { return isCell_; }
    const std::vector<std::string>& TargetViews() const { return views_; } // the first one stands for all
    bool IsMatchedTarget(const std::string& view) const;      // a stronger box counts as a box, too
    bool IsMatchedTarget(const CellPosition& position) const; // something there counts

    Event<> ProgressChanged;

private:
    WinCondition(std::shared_ptr<WinConditionModel> model, Ref<InGameGrid> grid)
        : winConditionModel(std::move(model)), grid_(std::move(grid)) {}
    bool read();
    void listen();
    void count(Vec3 from, const std::string& view);
    void land();

    Ref<InGameGrid> grid_;
    std::vector<std::string> views_;
    int required_ = 0, current_ = 0, flying_ = 0;
    bool isCell_ = false, makes_ = false;
};

}
