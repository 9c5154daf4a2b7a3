// Leads into levels.
#include "app/bundles/EventLevels.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "goods/claims/PlayerWallet.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "models/catalogue/LvlModel.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "tools/acts/JourneyAct.h"
#include "ui/popups/IPopupManager.h"

namespace game {

namespace {

// What both acts share: check() turns the player's word into name_, go() makes the level known and
// sees to the life, and enter() does what the derived act is for.
class LevelJourney : public JourneyAct {
protected:
    LevelJourney(const std::string& name, const std::string& help) : JourneyAct(name, help) {
        takes("level", level_);
    }

    static std::shared_ptr<LvlModel> find(const std::string& name) {
        return D::i<AbstractGEManager>()->getModelManager()->getModel<LvlModel>(name);
    }
    // Two away from "buoys/4" is "buoys/6".
    static std::string neighbour(const std::string& name, int way) {
        // In "buoys/4" the last character that is no digit is at 5, so the number starts at 6. A
        // name of digits alone, such as "21", finds none, and npos + 1 wraps round to 0: the whole
        // name is the number.
        size_t number = name.find_last_not_of("0123456789") + 1;
        // A name without a number at its end counts as 0, so one further from "buoys/" is
        // "buoys/1".
        return name.substr(0, number) +
               std::to_string(Text::parse<int>(name.substr(number)).value_or(0) + way);
    }
    // "21", "buoys/4"; "next", "previous" and "again" go by the one that is played. On the island "next" is the player's.
    void check() override {
        auto session = S::di<FMInGameCycleController>();
        // In a level this is the one being played, elsewhere the one that the loader has next.
        auto present = session ? session->currentLvl() : D::i<IGameSceneLoader>()->nextLevel();
        // Outside a level "next" keeps a way of 0, because the present level is already the next
        // one. With 21 waiting there, "next" gives 21 and "previous" gives 20; while 21 is played,
        // "next" gives 22.
        int way = level_ == "next" && session ? 1 : level_ == "previous" ? -1 : 0;
        bool isNear = level_ == "next" || level_ == "previous" || level_ == "again";
        if (isNear && !present) throw Error("no level comes next");
        name_ = way ? neighbour(present->name(), way) : isNear ? present->name() : level_;
        // A name with a slash may belong to a pack that hasn't been unpacked yet, so its absence
        // is no error here. go() decides on it.
        if (name_.find('/') == name_.npos && !find(name_)) throw Error("there is no level " + name_);
    }
    Steplet go() override {
        // For "buoys/4" the pack "buoys" is unpacked, but only if the level isn't known already.
        if (size_t slash = name_.find('/'); slash != name_.npos && !find(name_))
            co_yield EventLevels::unpack(name_.substr(0, slash));
        auto session = S::di<FMInGameCycleController>();
        // A level left before its first step gives nothing back.
        if (session && session->currentStep() > 0) PlayerWallet::add("life", 1); // the one that it has cost
        // Comes after the life given back, so a player with none who leaves a level in play gets
        // one life and not two. Unlimited lives are left alone.
        if (auto life = PlayerWallet::of("life"); life && !life->isInfinited() && life->balance() < 1)
            PlayerWallet::add("life", 1);
        // Looked up again, since unpacking may have brought the level. The check is long over, so
        // a level still missing is told through fail() and thrown by the next step().
        if (auto level = find(name_))
            enter(level);
        else
            fail("there is no level " + name_);
    }
    virtual void enter(const std::shared_ptr<LvlModel>& level) = 0;

private:
    std::string level_, name_;
};

class LevelAct : public LevelJourney {
public:
    LevelAct()
        : LevelJourney("level",
                       "starts it: 21, buoys/4, next, previous or again; gives a life where one is missing") {
    }
    static void describe(Describe<LevelAct>&);

protected:
    // The loading is only begun here; travel() waits until the loader has finished.
    void enter(const std::shared_ptr<LvlModel>& level) override {
        D::i<IGameSceneLoader>()->loadLevel(level, false);
    }
};

class TargetsAct : public LevelJourney {
public:
    TargetsAct() : LevelJourney("targets", "the window before that level") {}
    static void describe(Describe<TargetsAct>&);

protected:
    // Opens the window where the player is, without loading a scene. Other windows have been
    // closed on the way, and the level is handed over when this one opens.
    void enter(const std::shared_ptr<LvlModel>& level) override {
        D::i<IPopupManager>()->openPopup(LevelTargetsPopup::blueprintName,
                                         {.opened = LevelTargetsPopup::level(level)});
    }
};

DESCRIBE(LevelAct) { d.base<JourneyAct>().creates<Act>(); }
DESCRIBE(TargetsAct) { d.base<JourneyAct>().creates<Act>(); }

}

}
