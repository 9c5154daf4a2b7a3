// The game as its makers start it: with touches and acts, pictures, a server of its own, and beside the progress that is there
// when something is only tried out.
#pragma once

#include "core/acts/ActScript.h"
#include "main/GameRun.h"
#include "tools/runs/OwnServer.h"
#include "tools/runs/PictureSeries.h"
#include "tools/runs/RunArguments.h"
#include "tools/runs/TouchScript.h"

namespace game {

class WorkshopRun : public GameRun {
public:
    explicit WorkshopRun(const RunArguments& arguments);

protected:
    Options options() const override;
    bool isPersonThere() const override;
    void clearFolder(const Options& options) override;
    void prepare() override;
    std::string server() override;
    SceneLoad loadFirstScene() override;
    double stepLength() const override { return wanted_.step > 0 ? wanted_.step : GameRun::stepLength(); }
    bool step(Engine& engine) final;

    virtual bool act() { return true; } // once a frame, before it; false when the run is over
    virtual void look(Engine&) {}       // after it

    bool hasSeries() const { return series_.has_value(); }

    const RunArguments& wanted_;

private:
    void giveGifts();
    void expectLevel();

    TouchScript touches_;
    ActScript hand_;
    std::optional<PictureSeries> series_;
    std::map<std::string, int> gifts_; // for a player who has no progress yet, by the names of the resources
    std::optional<OwnServer> ownServer_;
    bool isLevelThere_ = false;
};

}
