// A goal of the running level. What counts flies to the goal's sign first, if it has a picture; the goal is nearer only
// when that has landed.
//
// Each kind is a class that names its model, by the type that both have in level files:
//
//   DESCRIBE(WinConditionGetSomeCell) {
//       d.base<WinCondition>().creates<WinCondition>().tag(elementType, "get some cell");
//   }
#pragma once

#include "level/board/InGameGrid.h"

namespace game {

class WinCondition : public Described, public std::enable_shared_from_this<WinCondition> {
public:
    // Before the board is built. Null for a kind that the game can't play.
    static std::shared_ptr<WinCondition> create(const std::shared_ptr<WinConditionModel>& model,
                                                const Ref<InGameGrid>& grid);

    std::shared_ptr<WinConditionModel> winConditionModel;
    int currentValue() const { return required_ - remaining_; }
    int requiredValue() const { return required_; }
    int remaining() const { return remaining_; }
    float progress() const { return required_ ? float(currentValue()) / float(required_) : 1; }
    bool checkOnWin() const { return remaining_ == 0; }
    bool isFlying() const { return flying_ > 0; }
    bool isDecided() const { return remaining_ <= flying_; } // reached once all has landed
    bool isEnoughGenerated(int onGrid) const { return onGrid + flying_ >= remaining_; }

    virtual bool isCell() const = 0;
    const std::vector<std::string>& targetViews() const { return views_; } // the first one stands for all
    bool isMatchedTarget(const std::string& view) const; // a stronger box counts as a box, too
    virtual bool isMatchedTarget(const CellPosition& position) const = 0; // something there counts
    // Where in the played sector a burst brings it nearer, apart from plain blocks that it collects.
    virtual CellPositions servingPositions() const;
    // Something is still to be done there.
    virtual bool isLeftAt(const CellPosition& position) const { return isMatchedTarget(position); }

    void increaseTargetAmount(int more) { setRequired(required_ + more, currentValue()); }

    Event<> progressChanged; // also when something takes off

protected:
    virtual void readModel() = 0; // what counts and how much of it: calls aimAt()
    virtual void start() = 0;     // follows the board
    virtual void onComplete() {}  // nothing more counts

    void aimAt(int amount, std::vector<std::string> views);
    void setRequired(int amount, int done);
    // For an element that dies: counts it once its view is gone.
    template<class View> void countWhenGone(const LifeRef<View>& view) {
        if (checkOnWin()) return;
        ++flying_;
        if (!view || view->isDestroyed) return land();
        view->onSceneNodeDestroyed.add({this, &WinCondition::land});
        progressChanged.raise();
    }
    void count(int amount = 1);

    Ref<InGameGrid> grid_;

private:
    void land();

    std::vector<std::string> views_;
    int required_ = 0, remaining_ = 0, flying_ = 0;
};

}
