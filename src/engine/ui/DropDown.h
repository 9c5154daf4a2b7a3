// A button that unfolds a list of options; one of them is chosen, and the list folds up. What lies behind the list may
// fold it, too: {onClick: [path, Fold]}.
#pragma once

#include "engine/base/Event.h"
#include "engine/ui/Label.h"
#include "engine/ui/Selectable.h"

namespace engine {

class DropDown : public Selectable {
public:
    Ref<Label> label;    // shows the caption
    Ref<SceneNode> list; // hidden until it unfolds
    Ref<SceneNode> item; // a Button with a Label in it, copied beside itself for each option
    std::vector<std::string> options;
    Event<int> onChange;

    int value() const { return value_; } // of the options; -1: none is chosen
    void setValue(int value);            // raises onChange if it changed
    std::string chosen() const;          // its text, or nothing

    // Stays as it is when the options change, until refresh().
    const std::string& caption() const { return caption_; }
    void setCaption(std::string caption) { caption_ = std::move(caption); }
    void refresh();

    bool isUnfolded() const;
    void fold();

    void onCreate() override;
    void onFrame() override;
    void onDisable() override;
    static void describe(Describe<DropDown>&);

protected:
    void use() override;

private:
    void unfold();

    int value_ = -1;
    std::string caption_;
    std::vector<Ref<SceneNode>> items_;
};

}
