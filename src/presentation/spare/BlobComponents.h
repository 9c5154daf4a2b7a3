// What can stand on the node of a bubble beside it, and follows as it comes and goes.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "level/bubbles/Blob.h"
#include "ui/tweens/UITweener.h"

namespace game {

class BlobComponent : public Scriptlet {
public:
    void onCreate() override;
    static void describe(Describe<BlobComponent>&);

protected:
    const Ref<Blob>& blob() const { return blob_; }
    virtual void onBeginDisplay() {}
    virtual void onFinishDisplay() {}

private:
    Ref<Blob> blob_;
};

// Tells the bubble that it has fully come. One that lacks it can't be closed early.
class BlobShowingComponent : public BlobComponent {
public:
    static void describe(Describe<BlobShowingComponent>&);

protected:
    void onBeginDisplay() override { blob()->onBlobShown(); }
};

// Comes and goes by tweens; has fully come once the first one is over.
class BlobTweenAnimComponent : public BlobShowingComponent {
public:
    Ref<UITweener> showAnim, hideAnim;
    bool reverseShowAnim = false; // goes as it has come

    static void describe(Describe<BlobTweenAnimComponent>&);

protected:
    void onBeginDisplay() override;
    void onFinishDisplay() override;
};

// Sets off "show" and "hide" of the node's animator.
class BlobAnimatorComponent : public BlobComponent {
public:
    bool showAnim = false, hideAnim = false;

    static void describe(Describe<BlobAnimatorComponent>&);

protected:
    void onBeginDisplay() override { play(showAnim, "show"); }
    void onFinishDisplay() override { play(hideAnim, "hide"); }

private:
    void play(bool isWanted, const char* trigger);
};

// Plays clips of the node's player.
class BlobAnimationComponent : public BlobComponent {
public:
    std::string showAnimName, hideAnimName; // empty: none

    static void describe(Describe<BlobAnimationComponent>&);

protected:
    void onBeginDisplay() override { play(showAnimName); }
    void onFinishDisplay() override { play(hideAnimName); }

private:
    void play(const std::string& clip);
};

class BlobSoundComponent : public BlobComponent {
public:
    std::string showSoundName, hideSoundName; // empty: none

    static void describe(Describe<BlobSoundComponent>&);

protected:
    void onBeginDisplay() override { play(showSoundName); }
    void onFinishDisplay() override { play(hideSoundName); }

private:
    void play(const std::string& sound);
};

// The bubble goes by itself. Seconds of real time since it came; 0: not by this.
class AutoCloseBlobComponent : public BlobComponent {
public:
    double hideDelay = 0, destroyDelay = 0;

    static void describe(Describe<AutoCloseBlobComponent>&);

protected:
    void onBeginDisplay() override;
};

// For a bubble with a layout for wide screens: what all layouts have in common stands as that one says.
class BlobChangeRotation : public BlobComponent {
public:
    Ref<SceneNode> landscape; // has a child of the same name for each thing that it moves
    std::vector<Ref<SceneNode>> commonElements;
    Ref<UITweener> landscapeTweenBg; // plays as the bubble goes

    void onCreate() override;
    static void describe(Describe<BlobChangeRotation>&);

protected:
    void onFinishDisplay() override {
        if (landscapeTweenBg) landscapeTweenBg->playForward();
    }
};

}
