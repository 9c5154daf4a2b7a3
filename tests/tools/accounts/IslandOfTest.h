// A device with as much of the game as two progresses have in common, and the books of what its player must have.
//
//   IslandOfTest phone(folder, server.url(), "ann");  "" plays without an account
//   phone.play(books, random, 20);
//   phone.expect(books);
#pragma once

#include "core/settings/GameSettings.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "dialogue/database/QuestModel.h"
#include "engine/base/Random.h"
#include "goods/billing/BoughtResources.h"
#include "goods/billing/PurchaseJournal.h"
#include "lobby/save/IsoModel.h"
#include "lobby/save/IsoModelUserData.h"
#include "models/catalogue/LvlModel.h"
#include "models/catalogue/LvlUserData.h"
#include "tests/data/userdata/OnlineRun.h"
#include "tests/support/KnownPlayer.h"

namespace game {

// Earned gold is spent before bought one.
struct Books {
    // The game knows one sum of gold, earned and bought together, and keeps the stars as the
    // resource "rum".
    int earned = 0, bought = 0, tools = 0, stars = 0;
    // Levels are kept by id, from 1. Quests are kept by index, from 0, which is one less than the
    // id of their model.
    std::set<int> levels, quests;
    std::map<int, std::set<std::string>> looks; // by thing

    // Even quests cost 1 and odd ones 2, so all eight cost 12, exactly the stars of the twelve
    // levels.
    static int price(int quest) { return 1 + quest % 2; }
    // The caller must make sure that there is enough, or bought goes below zero. With 20 earned
    // and 100 bought, paying 30 leaves 0 and 90.
    void pay(int gold) {
        int fromEarned = std::min(gold, earned);
        earned -= fromEarned;
        bought -= gold - fromEarned;
    }
    // That of the account, and what a device had without one.
    static Books joined(const Books& account, const Books& device) {
        // The one with more levels won is the base for the result; on a tie that is the account.
        bool isDeviceFurther = device.levels.size() > account.levels.size();
        auto& further = isDeviceFurther ? device : account;
        auto& other = isDeviceFurther ? account : device;
        Books all = further;
        // Earned gold is not added up, the larger amount counts. A device on which no level was
        // won adds nothing here, whatever gold it has.
        all.earned = std::max(account.earned, device.levels.empty() ? 0 : device.earned);
        // Bought gold is the one amount that is summed, so no purchase is lost on either side.
        all.bought = account.bought + device.bought;
        all.tools = std::max(account.tools, device.tools);
        // Stars start from the further side and are corrected by what only the other side has.
        // With levels 1 to 3, quest 0 and 2 stars there, and levels 3 and 4 and quest 1 here, it
        // is 2 + 1 - 2 = 1.
        for (int level : other.levels) all.stars += all.levels.insert(level).second;
        for (int quest : other.quests)
            if (all.quests.insert(quest).second) all.stars -= price(quest);
        // Both sides may have spent the star of the same level on different quests, which would
        // give a debt. With levels 1 and 2 and quest 1 against level 1 and quest 0, the sum is -1
        // and becomes 0.
        all.stars = std::max(0, all.stars);
        for (auto& [thing, looks] : other.looks) all.looks[thing].insert(looks.begin(), looks.end());
        return all;
    }
};

class IslandOfTest : public OnlineRun {
public:
    static constexpr int levels = 12, quests = 8;

    // addModels is static because the base constructor is given it before this object's own part
    // exists.
    IslandOfTest(const std::filesystem::path& folder, const std::string& server, const std::string& account)
        : OnlineRun(folder, server,
                    {{&Type::of<LvlModel>(), &Type::of<LvlUserData>()},
                     {&Type::of<QuestModel>(), &Type::of<QuestModelUserData>()},
                     {&Type::of<IsoModel>(), &Type::of<IsoModelUserData>()}},
                    addModels) {
        network = KnownPlayer::registered(account);
        network->tag = "friends";
        network->token = account.empty() ? "" : "token of " + account;
        ComponentProvider::registerInSingleScope<GameSettings>();
        // There may be no session, and without an account there is nobody to remember. The name is
        // captured by value, as the handler outlives the constructor.
        if (session() && !account.empty())
            session()->loginSuccessCompletedEvent().add(
                Action<>([account] { D::i<GameSettings>()->setLastFbUserId(account); }));
        ComponentProvider::instance()->node()->add<PersistentPrefsManager>();
        journal = std::make_shared<PurchaseJournal>();
        ComponentProvider::registerComponent<PurchaseJournal>(journal);
        game.frames(2);
        // Counted after the start-up frames and before the listener is added, so changes applied
        // until then do not pass through onApplied.
        BoughtResources::count();
        manager->applied.add([](const UDModifications& changes) { BoughtResources::onApplied(changes); });
    }

    // Each step enters its effect in the books and gives the game the same change, so that
    // expect() can compare them later. A step that is not possible changes neither. The upper end
    // of range() is excluded, so 0 to 5 come up, and winning has two chances in six.
    void play(Books& books, Random& random, int steps) {
        for (int i = 0; i < steps; i++) {
            switch (random.range(0, 6)) {
            case 0:
            case 1:
                win(books, random.range(1, levels + 1));
                break;
            case 2:
                restore(books, random.range(0, quests));
                break;
            case 3:
                // Only things already restored are in looks, so those are the ones that can get a
                // new look. A look drawn twice still costs 30 but leaves the set as it was.
                if (books.earned + books.bought >= 30 && !books.looks.empty()) {
                    int thing =
                        std::next(books.looks.begin(), random.range(0, int(books.looks.size())))->first;
                    books.pay(30);
                    books.looks[thing].insert("look" + std::to_string(random.range(0, 3)));
                    manager->applyUDModifications({more("gold", -30), thingAs(thing, books.looks[thing])});
                }
                break;
            case 4:
                // Any amount up to all the gold may be drawn, and one tool is given whatever the
                // price. A draw of 0 skips the step.
                if (int gold = random.range(0, books.earned + books.bought + 1)) {
                    books.pay(gold);
                    books.tools++;
                    manager->applyUDModifications({more("gold", -gold), more("tool", 1)});
                }
                break;
            case 5:
                buy(books, 100 * random.range(1, 4));
                break;
            }
            game.frames(1);
        }
    }

    // Goes through the journal as a real purchase does: begin() gives the entry, deliver() hands
    // out the goods under it and reports back. The callbacks write to a local variable, so the
    // wait below must come before the return.
    void buy(Books& books, int gold) {
        auto pack = std::make_shared<ProductModel>(0, "pack");
        pack->setModifications({more("gold", gold)});
        std::optional<bool> isPaid;
        journal->begin({pack}, [&](const std::string& entry) {
            journal->deliver({.product = "pack", .transaction = entry, .isAwaited = true},
                             [&](bool is) { isPaid = is; });
        });
        until([&] { return isPaid.has_value(); });
        EXPECT_TRUE(*isPaid);
        books.bought += gold;
    }

    void expect(const Books& books) {
        EXPECT_EQ(count("gold"), books.earned + books.bought);
        EXPECT_EQ(count("tool"), books.tools);
        EXPECT_EQ(count("rum"), books.stars);
        // Read from the models and not from the books. Abandoned is the state restore() leaves a
        // paid quest in, and the id is turned back into the index.
        std::set<int> won, paid;
        for (auto& level : models->getModels<LvlModel>())
            if (level->lvlUD()->isComplete()) won.insert(level->id);
        for (auto& quest : models->getModels<QuestModel>())
            if (quest->questUserData()->questState() == QuestState::Abandoned) paid.insert(quest->id - 1);
        EXPECT_EQ(won, books.levels);
        EXPECT_EQ(paid, books.quests);
        // Only things in the books are checked. Missing data counts as an empty list and so fails
        // against any look that should be there.
        for (auto& [thing, looks] : books.looks) {
            auto names = models->getModel<IsoModel>("thing" + std::to_string(thing))
                             ->isoUserData()
                             ->boughtStateNames()
                             .value_or(std::vector<std::string>());
            EXPECT_EQ(std::set(names.begin(), names.end()), looks) << thing;
        }
    }

    std::shared_ptr<KnownPlayer> network;
    std::shared_ptr<PurchaseJournal> journal;

private:
    static void addModels(GameRun& run) {
        run.add("rum", 3);
        run.add("tool", 4);
        for (int i = 1; i <= levels; i++)
            run.models->addOrUpdateModels(Type::of<LvlModel>(),
                                          {std::make_shared<LvlModel>(i, std::to_string(i))}, false);
        // The name carries the index and the id is one higher: "quest0" has id 1. The price comes
        // from Books, so game and books cannot differ on it.
        for (int i = 0; i < quests; i++) {
            auto quest = std::make_shared<QuestModel>(i + 1, "quest" + std::to_string(i));
            quest->baseRequiredStars = Books::price(i);
            run.models->addOrUpdateModels(Type::of<QuestModel>(), {quest}, false);
            run.models->addOrUpdateModels(Type::of<IsoModel>(),
                                          {std::make_shared<IsoModel>(i + 1, "thing" + std::to_string(i))},
                                          false);
        }
    }

    void win(Books& books, int level) {
        // A level won again gives nothing, neither in the books nor in the game.
        if (!books.levels.insert(level).second) return;
        books.stars++;
        books.earned += 20;
        auto changes = LvlUserData::createLvlStateModification(level, LvlUserData::LVL_STATE_COMPLETED);
        changes.push_back(more("rum", 1));
        changes.push_back(more("gold", 20));
        // Level, star and gold go in as one set of changes, which keeps the progress from being
        // saved with only part of them.
        manager->applyUDModifications(changes);
    }
    void restore(Books& books, int quest) {
        // The order of the two checks matters: insert() already enters the quest in the books, so
        // it may run only once the stars are known to suffice.
        if (books.stars < Books::price(quest) || !books.quests.insert(quest).second) return;
        books.stars -= Books::price(quest);
        books.looks[quest] = {"ruined", "restored"};
        auto model = models->getModel<QuestModel>("quest" + std::to_string(quest));
        auto changes = model->questUserData()->createQuestStateModifications(QuestState::Abandoned);
        changes.push_back(more("rum", -Books::price(quest)));
        changes.push_back(thingAs(quest, books.looks[quest]));
        manager->applyUDModifications(changes);
    }
    // Writes the full list of looks anew, so the caller has to pass all that the thing has and not
    // just the latest one.
    static UDModification::Pointer thingAs(int thing, const std::set<std::string>& states) {
        JSONClass data;
        data["stName"] = "restored";
        for (auto& state : states) data["stNameBought"].asArray().add(state);
        return UDModification::createStringUDModification<IsoModel>("thing" + std::to_string(thing), "data",
                                                                    "'" + data.toString() + "'");
    }
};

}
