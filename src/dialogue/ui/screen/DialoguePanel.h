// Lines and answers on one panel. The answers stand below the line that they answer.
#pragma once

#include "dialogue/ui/base/AbstractDialogueUIControls.h"
#include "dialogue/ui/screen/ResponseMenuControls.h"

namespace game {

// Holds its groups by value, so they live as long as the panel. SubtitleGroup has to derive from
// AbstractUISubtitleControls, or the overrides below don't compile.
template<class SubtitleGroup> class DialoguePanel : public AbstractDialogueUIControls {
public:
    Ref<SceneNode> panel; // what stands behind everything
    SubtitleGroup npcSubtitleControls, pcSubtitleControls;
    ResponseMenuControls responseMenuControls;

    // Returns the concrete type, so callers that know this panel need no cast.
    SubtitleGroup& npcSubtitle() override { return npcSubtitleControls; }
    SubtitleGroup& pcSubtitle() override { return pcSubtitleControls; }
    ResponseMenuControls& responseMenu() override { return responseMenuControls; }
    // Only the background: lines and answers appear when they have something to show.
    void showPanel() override { DialogueUIControls::setControlActive(panel, true); }
    void setActive(bool value) override {
        // The base switches both lines and the menu; the background is this class's own and
        // follows.
        AbstractDialogueUIControls::setActive(value);
        DialogueUIControls::setControlActive(panel, value);
    }

protected:
    // T is the derived class, which can call this from its own describe and add further fields.
    template<class T> static void describeParts(Describe<T>& d) {
        d.field("panel", &T::panel);
        d.field("npcSubtitle", &T::npcSubtitleControls);
        d.field("pcSubtitle", &T::pcSubtitleControls);
        d.field("responseMenu", &T::responseMenuControls);
    }
};

}
