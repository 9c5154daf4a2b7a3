// A list of rows of one height that can be scrolled. Only as many rows exist as are seen, so its length costs nothing.
//
//   list->show(int(friends.size()), {this, &Page::fill});      void fill(int index, Ref<SceneNode> row)
#pragma once

#include "core/game.h"
#include "engine/ui/ScrollView.h"

namespace game {

class LongList : public Scriptlet {
public:
    Ref<ScrollView> scrollView;
    Ref<SceneNode> original; // a row; hidden
    float rowHeight = 96, above = 10, below = 10;

    // A row is gone: it shuts, and those behind it slide up. `next` is the first of them in what is shown now.
    void close(int row, int next);
    void show(int count, Action<int, Ref<SceneNode>> fill); // stays where it is scrolled to
    void refresh();                                         // fills all rows anew that are seen
    Ref<SceneNode> rowOf(int index) const;                  // absent: it isn't seen
    void scrollTo(int index);                               // near the middle, with a whole row above all

    void onFrame() override { update(); }
    static void describe(Describe<LongList>&);

private:
    static constexpr double closing = 0.25; // seconds

    // A row that is gone, and the one before which it still takes some room.
    struct Gap {
        Ref<SceneNode> row;
        int next;
        double begin;
    };
    void update();
    void closeGaps();
    float heightOf(const Gap& gap) const;
    float topOf(int index) const;
    float viewHeight() const;

    Action<int, Ref<SceneNode>> fill_;
    std::vector<Ref<SceneNode>> rows_;
    std::vector<int> shown_; // what each row shows; -1: nothing
    std::vector<Gap> gaps_;  // from the top down
    int count_ = 0;
};

}
