// Holds the postcard that is read: one of the templates in resources/story/postcards/, which have a label "Text".
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"
#include "engine/ui/Label.h"

namespace game {

class PostcardView : public Scriptlet {
public:
    static constexpr const char* folder = "story/postcards/"; // of the templates
    float charPerSecond = 90;                                 // the text is written so fast

    // The label of that card, which takes the place of the one before. Absent when there is no such card.
    Ref<Label> take(const std::string& picture);
    // With the signature, if there is one, in a line of its own.
    static std::string written(const std::string& text);

    static void describe(Describe<PostcardView>&);

private:
    Ref<SceneNode> card_;
    Ref<Label> text_;
};

}
