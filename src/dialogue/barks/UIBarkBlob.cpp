#include "dialogue/barks/UIBarkBlob.h"

namespace game {

DESCRIBE(UIBarkBlob) {
    d.base<AbstractBarkBlob>();
    d.field("bubble", &UIBarkBlob::bubble);
    d.field("label", &UIBarkBlob::label);
    d.field("padding", &UIBarkBlob::padding);
}

namespace {

// In as few lines as the limit allows, all about as long.
std::string evenly(const std::string& text, int maximalLineLength) {
    auto lines = [](const std::string& wrapped) { return std::ranges::count(wrapped, '\n'); };
    std::string best = AbstractBarkBlob::wrap(text, maximalLineLength);
    for (int length = maximalLineLength - 1; length > 0; --length) {
        std::string shorter = AbstractBarkBlob::wrap(text, length);
        if (lines(shorter) > lines(best)) break;
        best = shorter;
    }
    return best;
}

}

void UIBarkBlob::setupBlob() {
    auto& said = subtitle()->formattedText;
    label->text = evenly(said.text, maximalLineLength);
    if (!said.emphases.empty()) label->colour = said.emphases[0].color;
    bubble->setSize(label->textSize() + padding);
    bubble->appear();
}

}
