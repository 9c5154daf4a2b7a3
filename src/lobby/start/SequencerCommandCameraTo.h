// "CameraTo(pier)": the view of the island glides to that thing, person or show, and comes nearer if the player sees it from farther
// off than at the start; it stays when that is well in the picture already. "CameraTo(pier,near)", or "far", with the sea
// around; "CameraTo(pier,,now)" without a way.
// "CameraTo(back)": to where it was before the conversation moved it.
// "CameraTo(islands)": all of both, which is more than the player can see at once.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"
#include "lobby/camera/CameraController.h"

namespace game {

class SequencerCommandCameraTo : public ExtendedSequencerCommand {
public:
    static constexpr float closeZoom = -33, nearZoom = -10,
                           farZoom = 90; // percent; the player can't go so near
    static constexpr Vec2 middleOfIslands{2, 8.2f};
    static constexpr float islandsZoom = 7.2f;
    static void describe(Describe<SequencerCommandCameraTo>&);

protected:
    void play(const Value&) override;
    void makeFastForward() override;
    void forceComplete() override;

private:
    struct View {
        Ref<Sequencer> sequencer; // of the conversation that moved it
        Vec2 place;
        float zoom; // percent
    };
    static inline View before_;

    bool isWellSeen(Vec2 place, float zoom) const;
    Steplet glide(Vec2 place, CameraZoom zoom, std::optional<Vec2> offset);

    Ref<CameraController> camera_;
    Lock hurry_;
};

}
