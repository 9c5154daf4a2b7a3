// The story and its conversations, played from the command line.
#include "engine/base/Describe.h"
#include "tools/runs/RunAct.h"
#include "tools/runs/SpendingBot.h"
#include "tools/runs/StoryShots.h"
#include "tools/runs/TalkRun.h"
#include "tools/runs/WorkshopRun.h"

namespace game {

namespace {

// Ties a StoryBot to a workshop run: prepare() makes the bot, act() gives it its turns until it is
// over, and look() takes the pictures if a folder was named.
class StoryRun : public WorkshopRun {
public:
    StoryRun(const RunArguments& arguments, const std::string& pictures)
        : WorkshopRun(arguments), pictures_(pictures) {}
    // The bot's verdict is asked for only when the run itself went well and no series is wanted;
    // report() also prints, so the order decides what is seen.
    bool play() override { return WorkshopRun::play() && (hasSeries() || story_->report()); }

protected:
    void prepare() override {
        bool isSpending = wanted_.isAsked("buys");
        story_ = isSpending ? std::make_unique<SpendingBot>(options().seed)
                            : std::make_unique<StoryBot>(options().seed);
        // The picture taker hooks itself to the watch inside the bot, so the bot must exist before
        // it.
        if (!pictures_.empty()) shots_.emplace(pictures_, story_->watch());
        WorkshopRun::prepare();
    }
    bool act() override {
        // While a picture is due the bot gets no turn, or its next touch could close what is to be
        // seen. The run still goes on, as the story isn't over.
        if (!shots_ || !shots_->isWaiting()) story_->play();
        return !story_->isOver();
    }
    void look(Engine& engine) override {
        if (shots_) shots_->step(engine);
    }

private:
    const std::string pictures_; // a folder; empty: none are taken
    std::unique_ptr<StoryBot> story_;
    std::optional<StoryShots> shots_;
};

class StoryAct : public RunAct {
public:
    StoryAct()
        : RunAct("story", "for the bot: it plays the story to its last line, and tells how it went",
                 "--story") {}
    bool run(const RunArguments& arguments) override { return StoryRun(arguments, "").play(); }
    static void describe(Describe<StoryAct>&);
};

class ShotsAct : public RunAct {
public:
    ShotsAct()
        : RunAct("shots", "pictures of that story: of each quest's end, of what is built, and of postcards",
                 "--shots", Rank::Pictured) {
        // run() hands this folder to StoryRun, where a name that isn't empty switches the pictures
        // on.
        takes("folder", folder_);
    }
    bool run(const RunArguments& arguments) override { return StoryRun(arguments, folder_).play(); }
    static void describe(Describe<ShotsAct>&);

private:
    std::string folder_;
};

class ConversationAct : public RunAct {
public:
    ConversationAct()
        : RunAct("talk", "starts this conversation of the story; headless it is played and printed",
                 "--talk") {
        takes("name", name_);
    }
    bool run(const RunArguments& arguments) override { return Run(name_, arguments).play(); }
    static void describe(Describe<ConversationAct>&);

private:
    class Run : public WorkshopRun {
    public:
        Run(const std::string& name, const RunArguments& arguments) : WorkshopRun(arguments), name_(name) {}
        bool play() override {
            // A talk is judged only when it is played headless and without a series; otherwise the
            // success of the run is enough.
            return WorkshopRun::play() && (hasSeries() || !wanted_.isHeadless || talk_->report());
        }

    protected:
        void prepare() override {
            talk_.emplace(name_, wanted_);
            WorkshopRun::prepare();
        }
        bool act() override {
            // A series can keep the run going after the last line, so a finished talk must not be
            // played again.
            if (!talk_->isOver()) talk_->play();
            return !talk_->isOver() || hasSeries(); // pictures go on
        }

    private:
        const std::string name_;
        std::optional<TalkRun> talk_;
    };

    std::string name_;
};

DESCRIBE(StoryAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(ShotsAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(ConversationAct) { d.base<Act>().creates<Act>(); }

}

}
