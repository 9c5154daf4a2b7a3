// The camera over the island. One finger drags it, two fingers or the wheel zoom it, a released drag glides on; what
// was pulled over an edge or a limit springs back. The point of the ground under a finger stays under it.
//
// The game moves it, too. Such a move is refused (false) while another one runs that it would disturb. Zoom is half
// the height that is seen, in world units.
#pragma once

#include "engine/base/Bounds.h"
#include "engine/base/Curve.h"
#include "engine/base/Lock.h"
#include "engine/device/Touch.h"
#include "engine/draw/Camera.h"
#include "lobby/camera/CameraMoveAnimDescr.h"
#include "lobby/camera/CameraRange.h"

namespace game {

// Other limits for screens of at least so many inches.
struct ScreenOverrideZoomSettings {
    float minScreenSize = 0;
    float minZoom = 2.8f, maxZoom = 10.7f;
    static void describe(Describe<ScreenOverrideZoomSettings>&);
};

// How the game moves the camera to a place.
struct CameraFocus {
    // Where the middle of the picture is then, seen from the place, in percent of half of what is seen. Without it the
    // place is well in the picture, and around it rather the island than the sea.
    std::optional<Vec2> offset = {};
    float time = -1;          // seconds; below 0: by the way that the middle or the edge of the view makes
    bool choseFastest = true; // the shorter of both
    Action<> onFocused = {};
};

struct CameraZoom {
    float value;
    bool isPercent = false; // of the way from the smallest to the largest
    bool isClose = false;   // nearer than the player may go
    bool isWide = false;    // farther off than that, as far as the map fills the window
};

// A place where another middle is nearer to what is worth seeing than that over which the camera stands in the scene.
struct FurtherIsland {
    Rect area; // of the world
    Vec2 middle;
    static void describe(Describe<FurtherIsland>&);
};

class CameraController : public Scriptlet {
public:
    float defaultMinZoom = 2.8f, defaultMaxZoom = 6.2f;
    std::vector<ScreenOverrideZoomSettings> zoomOverrideSettings;
    float defaultZoom = 50; // percent, at the start
    float zoomJumpSpeedMult = 20, zoomJumpSpeedMin = 1;
    Curve smoothStopSpeedCurve{{0, 1}, {1, 0}};
    float smoothStopDuration = 0.6f;
    Curve focusCurve{{0, 0, {}, 0}, {1, 1, 0, {}}}, zoomCurve{{0, 0, {}, 0}, {1, 1, 0, {}}};
    float focusSpeed = 3; // units a second
    float smoothTime = 0.8f, maxSpeed = 7;
    float cameraZoomMult = 1, cameraSpeedMult = 1; // of what fingers and the wheel do
    std::vector<FurtherIsland> furtherIslands;

    Event<Bounds> onCameraPosChanged; // the box that is seen
    // With the point of the ground under the finger.
    Event<Vec3> onMouseButtonDown, onOneTouch, onDetouch;
    Event<> onZoom; // a drag became a pinch, its touch was lost, or the game has taken over

    void init(); // once the island stands; before that nothing moves
    bool isInited() const { return isInited_; }

    [[nodiscard]] Lock forbidCameraControl() { return forbidden_.lock(); } // to the player
    bool isUseCamera() const { return !forbidden_.isLocked(); }
    bool isFocusing() const { return isFocusing_; }
    bool isZooming() const { return isZooming_; }
    bool isFollowing() const { return bool(followTarget_); }
    bool isBusy() const { return isFocusing() || isZooming() || isFollowing(); }

    Ref<Camera> playerCamera() const { return camera_; }
    Vec2 targetOrCurrentPosition() const { return isFocusing_ ? focusTarget_ : centre_; }
    float targetOrCurrentZoomPercent() const;
    Bounds viewBox() const;

    void focusOnObject(Ref<SceneNode> object); // at once
    void bringIntoView(Ref<SceneNode> object); // at once, no further than it needs to be well in the picture
    bool trySetZoom(float zoom);
    bool trySetPercentZoom(float percents);
    bool tryFocusOnObjectSmooth(Ref<SceneNode> object, CameraFocus focus = {});
    bool tryFocusAndZoomSmooth(Ref<SceneNode> object, CameraZoom zoom, CameraFocus focus = {});
    bool tryFocusAndZoomSmooth(Vec2 point, CameraZoom zoom, CameraFocus focus = {});
    void completeMove(); // the one that runs, if any, is through in the next frame
    // About an object, if one is given, and an offset from it in world units.
    bool trySetZoomSmooth(CameraZoom zoom, float time = -1, Action<> onComplete = {},
                          Ref<SceneNode> object = {}, Vec2 offset = {});
    // A hard one is always there, a soft one comes after. A touch ends it.
    bool tryFollowObject(Ref<SceneNode> object, Vec2 offset = {}, bool hardFollow = false);
    void stopFollowing() { followTarget_ = {}; }
    // Along a written path, which may lead over the edge.
    void applyMovingDescr(const CameraMoveAnimDescr& descr, Vec3 position);

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<CameraController>&);

private:
    enum class InputState { Nothing, CameraMove, CameraZoom };

    void resize();
    void findZoomLimits();
    float zoomOf(CameraZoom zoom) const;
    float unitsPerPixel() const;
    Vec2 fromMiddle(Vec2 screenPoint) const; // on the ground, at the present zoom
    Vec2 middleNear(Vec2 place) const;       // of the island that it belongs to
    Vec2 viewOf(Vec2 place, const std::optional<Vec2>& offset, float zoom) const;
    Vec3 groundAt(Vec2 screenPoint) const { return centre_ + fromMiddle(screenPoint); }
    void place(Vec2 centre);
    void setZoom(float zoom);

    void follow();
    bool mayPlayerMove() const;
    void takeTouches();
    void beginMove(Vec2 point);
    void beginZoom(Vec2 a, Vec2 b);
    void drag(const Touch& touch);
    void pinch(Vec2 a, Vec2 b);
    void turnWheel();
    void glide();
    void springBack();
    float springStep(float beyond) const;

    Steplet moveTo(Vec2 point, std::optional<float> zoom, CameraFocus focus);
    Steplet zoomTo(float zoom, float time, Action<> onComplete, Ref<SceneNode> object, Vec2 offset);
    Steplet moveAlong(CameraMoveAnimDescr descr, Vec3 position);

    Ref<Camera> camera_;
    CameraRange range_;
    bool isInited_ = false, isChanged_ = false;
    Vec2 centre_; // the node's place is rounded to whole pixels
    Vec2 home_;   // where it stands in the scene: over the middle of the first island
    Lockable forbidden_;

    InputState state_ = InputState::Nothing;
    Vec2 grabbed_;              // what the fingers hold of the ground
    float grabbedZoom_ = 0;     // when the pinch began
    float grabbedDistance_ = 0; // of the fingers, in pixels
    Vec2 speed_;                // of the last drag, units a second
    std::optional<double> glideTime_;

    bool isFocusing_ = false, isZooming_ = false;
    bool isMoveCut_ = false;
    Vec2 focusTarget_;
    float zoomTarget_ = 0;
    Ref<SceneNode> followTarget_;
    bool isHardFollow_ = false;
    Vec2 followOffset_, followSpeed_;
};

}
