/*
 * Puts a feast through the end of a level without playing one. It takes the first feast that is
 * really activated and makes the calls in the order of a real level: first move, result, change of
 * scene.
 */
#include "core/acts/Act.h"
#include "core/registry/ComponentProvider.h"
#include "live/events/episodes/EpisodesEvent.h"
#include "live/events/framework/SinglePlayerEventManager.h"

namespace game {

// "feast won": as if the player came back from a level of the feast that runs.
class FeastAct : public Act {
public:
    FeastAct() : Act("feast", "a level of the feast was won, or lost") {
        takes("result", result_, [] { return std::vector<std::string>{"won", "lost"}; });
    }

    // begin() uses feast() without a check for null, so it may only run while this is empty.
    std::string obstacle() const override { return feast() ? "" : "no feast runs"; }
    void begin() override {
        feast()->onFirstMove();
        // Whatever isn't "won" counts as a loss.
        result_ == "won" ? feast()->onLevelWon() : feast()->onLevelLost();
        feast()->onSceneChanged();
    }
    static void describe(Describe<FeastAct>&);

private:
    static Ref<EpisodesEvent> feast() {
        if (auto manager = D::i<SinglePlayerEventManager>())
            for (auto& event : manager->events())
                if (auto feast = event.as<EpisodesEvent>(); feast && feast->isReallyActivated()) return feast;
        return nullptr;
    }

    std::string result_;
};

DESCRIBE(FeastAct) { d.base<Act>().creates<Act>(); }

}
