/*
 * Lends out one camera and puts it back. take() notes which camera was in use and the pose of the
 * one it takes, and locks the player's control; release() undoes this, and a second call of either
 * changes nothing. switchTo() joins the two, and poseOf() turns a named angle into a pose around a
 * subject.
 */
#include "dialogue/sequencer/SequencerCamera.h"

#include "core/registry/SceneComponentProvider.h"
#include "dialogue/database/AssetBundleManager.h"
#include "dialogue/ports/IConversationStage.h"
#include "dialogue/sequencer/DefaultCameraAngle.h"
#include "engine/scene/Scenes.h"

namespace game {

Ref<Camera> SequencerCamera::take() {
    if (isTaken_) return camera_;
    original_ = Camera::main();
    // Set already after switchTo() or an earlier take, which release() doesn't forget.
    if (!camera_) camera_ = original_;
    if (!camera_) return {};
    isTaken_ = true;
    before_ = pose();
    if (auto stage = S::di<IConversationStage>()) player_ = stage->forbidCameraControl();
    if (original_ && original_ != camera_) original_->setEnabled(false);
    camera_->setEnabled(true);
    return camera_;
}

void SequencerCamera::switchTo(Ref<Camera> other) {
    // Puts the old camera back and the original one on again before take() asks for the main
    // camera.
    release();
    camera_ = std::move(other);
    take();
}

void SequencerCamera::release() {
    if (!std::exchange(isTaken_, false)) return;
    if (camera_) setPose(before_);
    if (original_ && original_ != camera_) {
        if (camera_) camera_->setEnabled(false);
        original_->setEnabled(true);
    }
    player_.release();
}

SequencerCamera::Pose SequencerCamera::pose() const {
    return {camera_->node()->position(), camera_->node()->rotation(), camera_->size};
}

void SequencerCamera::setPose(const Pose& pose) const {
    if (!camera_) return;
    camera_->node()->setPosition(pose.position);
    camera_->node()->setRotation(pose.rotation);
    camera_->size = pose.size;
}

std::optional<SequencerCamera::Pose> SequencerCamera::poseOf(std::string angle,
                                                             const Ref<SceneNode>& subject) {
    if (angle == "original") return before_;
    if (angle == "default") {
        auto marker = subject->inChildren<DefaultCameraAngle>();
        angle = marker ? marker->cameraAngle : DefaultCameraAngle().cameraAngle;
    }
    auto angles = AssetBundleManager::load<SceneNode>("Default Camera Angles");
    auto found = angles ? angles->child(angle) : nullptr;
    if (!found) found = Scenes::findByName(angle);
    if (!found) return {};
    // The angle is an offset in the subject's own space: for one at (5,0,0) turned half round the
    // vertical axis, an offset of (0,0,2) becomes (5,0,-2). The size is the present one, and
    // pose() needs a camera for it, so take() has to come first.
    return Pose{subject->position() + subject->rotation() * found->localPosition(),
                subject->rotation() * found->localRotation(), pose().size};
}

}
