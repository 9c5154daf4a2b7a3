// Commands for the camera of the island. A target is a name and its kind, "isoObject" or "oneShotAnim"; offsets are percent
// of half of what is seen; a zoom is a size, or with % a part of the way from the nearest to the farthest. What the camera
// refuses is over at once.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"
#include "lobby/camera/CameraController.h"

namespace game {

class SequencerCommandCameraCommand : public ExtendedSequencerCommand {
public:
    static constexpr const char *isoObjectType = "isoObject", *oneShotAnimType = "oneShotAnim";
    static void describe(Describe<SequencerCommandCameraCommand>&);

protected:
    void play(const Value&) final;
    // False: there is nothing to wait for. Otherwise the move calls stop().
    virtual bool move(CameraController& camera) = 0;
    void makeFastForward() override { forceComplete(); }
    void forceComplete() override;

    Ref<SceneNode> targetAt(size_t index) const; // its name, followed by its kind
    CameraZoom zoomAt(size_t index) const;
    // The offset, the time, and whether the fastest way is taken.
    CameraFocus focusAt(size_t index);
};

// "FocusCameraOn(hut)", with kind, offset x and y, seconds, fastest
class SequencerCommandFocusCameraOn : public SequencerCommandCameraCommand {
public:
    static void describe(Describe<SequencerCommandFocusCameraOn>&);

protected:
    bool move(CameraController& camera) override;
};

// "FocusAndZoomCameraOn(20%,hut)"
class SequencerCommandFocusAndZoomCameraOn : public SequencerCommandCameraCommand {
public:
    static void describe(Describe<SequencerCommandFocusAndZoomCameraOn>&);

protected:
    bool move(CameraController& camera) override;
};

// "FocusAndZoomCameraXY(20%,7,4)": a tile
class SequencerCommandFocusAndZoomCameraXY : public SequencerCommandCameraCommand {
public:
    static void describe(Describe<SequencerCommandFocusAndZoomCameraXY>&);

protected:
    bool move(CameraController& camera) override;
    virtual Vec2 point() const;
};

// "FocusAndZoomCameraXYWorld(20%,1.5,-2)"
class SequencerCommandFocusAndZoomCameraXYWorld : public SequencerCommandFocusAndZoomCameraXY {
public:
    static void describe(Describe<SequencerCommandFocusAndZoomCameraXYWorld>&);

protected:
    Vec2 point() const override { return {getParameterAsFloat(1), getParameterAsFloat(2)}; }
};

// "SetPercentZoom(50%)": at once
class SequencerCommandSetPercentZoom : public SequencerCommandCameraCommand {
public:
    static void describe(Describe<SequencerCommandSetPercentZoom>&);

protected:
    bool move(CameraController& camera) override;
};

// "SetZoomSmooth(50%,hut)"
class SequencerCommandSetZoomSmooth : public SequencerCommandCameraCommand {
public:
    static void describe(Describe<SequencerCommandSetZoomSmooth>&);

protected:
    bool move(CameraController& camera) override;
};

// "CameraFollow(captain)": until "CameraStopFollow()"
class SequencerCommandCameraFollow : public SequencerCommandCameraCommand {
public:
    static void describe(Describe<SequencerCommandCameraFollow>&);

protected:
    bool move(CameraController& camera) override;
};

// "CameraStopFollow(true)": once the view rests
class SequencerCommandCameraStopFollow : public SequencerCommandCameraCommand {
public:
    static void describe(Describe<SequencerCommandCameraStopFollow>&);

protected:
    bool move(CameraController& camera) override;
    void forceComplete() override;

private:
    Steplet waitForRest(Ref<CameraController> camera);
};

// "CameraMove(arrival,pier)": along that way of the AnimationDescrKeeper
class SequencerCommandCameraMove : public SequencerCommandCameraCommand {
public:
    static void describe(Describe<SequencerCommandCameraMove>&);

protected:
    bool move(CameraController& camera) override;
};

}
