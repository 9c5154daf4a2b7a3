// A speech bubble. It says when its line could be read; whoever shows it takes it away.
#pragma once

#include "dialogue/lines/Subtitle.h"
#include "engine/base/Action.h"

namespace game {

class AbstractBarkBlob : public Scriptlet {
public:
    int maximalLineLength = 40; // letters

    void show(std::shared_ptr<Subtitle> subtitle, Action<> onBlobTimeOut);
    virtual void hide() = 0;                 // and is gone once it has disappeared
    virtual void modifiForMainCharacter() {} // the one whom the player leads speaks
    const std::shared_ptr<Subtitle>& subtitle() const { return subtitle_; }

    // How long a text takes to be read, in seconds.
    static double displayTime(const std::string& text, float textSpeed);
    // In lines shorter than the limit, as far as its spaces allow.
    static std::string wrap(const std::string& text, int maximalLineLength);

    void onFrame() override;
    static void describe(Describe<AbstractBarkBlob>&);

protected:
    virtual void setupBlob() = 0;
    virtual void setupFollowTarget() {}
    virtual double appearAnimDuration() const { return 0; }

private:
    std::shared_ptr<Subtitle> subtitle_;
    Action<> onBlobTimeOut_;
    double secondsRemain_ = 0;
};

}
