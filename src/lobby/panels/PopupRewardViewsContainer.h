// Places for the pictures of a reward, laid out for just that many. With a width it's a row for any number, which shrinks
// until it fits.
#pragma once

#include "engine/scene/SceneNode.h"
#include "ui/widgets/AbstractResourceView.h"

namespace game {

class PopupRewardViewsContainer : public Scriptlet {
public:
    using View = Ref<AbstractResourceView>;

    std::vector<Ref<SceneNode>> items; // the places; of a row only the first one, which is copied
    float width = 0;

    void init();
    void setVisibility(bool isVisible) { node()->setActive(isVisible); }
    int capacity() const { return int(items.size()); }
    int size() const; // places that are taken
    bool isRow() const { return width > 0; }

    // Whether all found a place.
    bool addViews(const std::vector<View>& views);
    bool addView(const View& view); // into the first free place
    void addView(const View& view, int index);

    // They go back to where they came from.
    void free();
    void removeView(int index);
    void removeView(const View& view);

    static void describe(Describe<PopupRewardViewsContainer>&);

private:
    void stretch(int places);

    std::vector<View> views_; // of each place; absent: it is free
    std::vector<Ref<SceneNode>> oldParents_;
};

}
