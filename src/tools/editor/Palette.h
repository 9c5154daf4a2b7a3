// The wares of the level editor in their groups, with a picture each. What is searched for is found by a part of its name.
#pragma once

#include "engine/base/Event.h"
#include "engine/draw/DrawnText.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/IPointer.h"
#include "tools/editor/Wares.h"

namespace game {

class Palette : public Graphic, public virtual IPointer {
public:
    Ref<Sprite> chosenGround;
    std::vector<Ref<Sprite>> own; // pictures of the editor, found by the names in `ownNames`
    std::vector<std::string> ownNames;

    Event<std::string> onChoose;

    void choose(const std::string& ware); // throws an Error when there is none
    void showChosen(const std::string& ware) { chosen_ = ware; }
    void search(const std::string& part);
    std::string pointed() const; // the name of the ware under the pointer, or nothing
    std::string helpOf(const std::string& ware) const;

    void onStart() override;
    void onFrame() override;
    void onClick(const PointerEvent& event) override;
    static void describe(Describe<Palette>&);

protected:
    void paint(Brush& brush, const Colour& shown) override;

private:
    struct Item {
        Vec2 place; // its middle, from the upper left
        const Ware* ware = nullptr;
        size_t group = 0; // that a press unfolds or folds, without a ware
        std::string text = {};
        bool isCaption = false;
    };
    void arrange();
    std::optional<Vec2> toOwn(Vec2 screen) const; // none: it's elsewhere
    const Item* itemAt(Vec2 screen) const;
    Vec2 pointOf(const Item& item) const;
    bool isSeen(const Item& item) const;

    std::vector<WareGroup> groups_;
    std::set<size_t> unfolded_;
    std::string part_, chosen_;
    std::vector<Item> items_;
    std::vector<DrawnText> texts_; // by item
    float height_ = 0, scroll_ = 0;
};

}
