// An answer that the player may choose. Its button's click calls OnClick. One that takes gold first asks for it, and wants a
// second touch.
#pragma once

#include "dialogue/lines/Response.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

class ResponseButton : public Scriptlet {
public:
    // So long after its appearance, and after its question, it takes no tap: that may have been meant for the text.
    static constexpr double restOfAnswer = 0.8; // seconds

    Ref<Button> button;
    Ref<Label> label, priceText;
    Ref<SceneNode> priceContainer;
    Colour defaultColor, tooExpensiveColor{0.82f, 0.13f, 0.24f};
    bool setButtonColor = true, setLabelColor = true;
    float roomForPrice = 0; // units that the text leaves to a price

    bool visible = false;
    std::shared_ptr<Response> response;
    Ref<SceneNode> target; // gets "OnClick" with the answer

    std::string text() const { return label ? label->text : ""; }
    void setText(const std::string& text);
    bool clickable() const { return button && button->interactable; }
    void setClickable(bool value);
    void reset();
    virtual void setFormattedText(const FormattedText& text);
    void setPrice(int price, bool isTooExpensive);
    virtual void setColor(const Colour& color);
    void onClick();

    void onEnable() override;
    static void describe(Describe<ResponseButton>&);

private:
    double shownAt_ = 0;              // in unscaled time
    int goldToAskFor_ = 0;            // before it is chosen
    std::optional<Vec2> labelCorner_; // of the label's rectangle, without a price
};

}
