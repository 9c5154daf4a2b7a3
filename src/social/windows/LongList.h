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

    void show(int count, Action<int, Ref<SceneNode>> fill); // stays where it is scrolled to
    void refresh();                                         // fills all rows anew that are seen
    Ref<SceneNode> rowOf(int index) const;                  // absent: it isn't seen
    void scrollTo(int index);                               // into the middle, if there is room

    void onFrame() override { update(); }
    static void describe(Describe<LongList>&);

private:
    void update();
    float viewHeight() const;

    Action<int, Ref<SceneNode>> fill_;
    std::vector<Ref<SceneNode>> rows_;
    std::vector<int> shown_; // what each row shows; -1: nothing
    int count_ = 0;
};

}
