/*
 * Keeps one persistent pref for each letter as the record of whether its goods were paid. note()
 * writes the time into an empty pref, noted() lists those still open, pay() turns the server's
 * list into a claim under the same name, and forgetOld() clears paid marks after their time. The
 * text in the pref tells these states apart, so a letter goes through note(), the server and pay()
 * in this order.
 */
#include "social/letters/LetterGoods.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/TimeUtils.h"
#include "data/entities/Player.h"
#include "data/entities/Resources.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/resources/Gift.h"
#include "data/userdata/BaseGEUserDataManager.h"
#include "data/userdata/UDModification_Json_ModelProviderStrategy.h"
#include "goods/claims/PlayerWallet.h"

namespace game {

static constexpr std::string_view notedSince = "noted "; // and the time; a paid one has the claim's mark

// A name without the prefix gives nothing, so other prefs are passed over; "letter.5" gives 5.
static std::optional<int> letterOf(const std::string& pref) {
    static const std::string prefix = "letter.";
    return pref.starts_with(prefix) ? Text::parse<int>(pref.substr(prefix.size())) : std::nullopt;
}

int LetterGoods::roomForLives() {
    // Never below 0: with a maximum of 5 and a balance of 7, the difference of -2 becomes 0.
    auto life = PlayerWallet::of(Resources::lifeResourceName);
    return life ? std::max(0, life->incrementalMaxValue() - life->balance()) : 0;
}

void LetterGoods::note(const std::vector<int>& ids, Action<bool> written) {
    auto prefs = D::i<PersistentPrefsManager>();
    auto data = D::i<AbstractGEManager>();
    auto player = std::dynamic_pointer_cast<BaseGEUserDataManager>(Player::data());
    if (!player || !prefs || !prefs->isReady()) return written(false);
    std::string note = std::string(notedSince) + Text::toText(TimeUtils::getUnixTimeStamp());
    // Only an empty pref is written, so a paid mark stays and an older note keeps its first time.
    for (int id : ids)
        if (prefs->get(claimOf(id)).empty()) prefs->set(claimOf(id), note, true);
    // Reports only when the save is through, so that the caller can ask the server with the note
    // on disk.
    player->whenOnDisk(std::move(written));
}

std::vector<int> LetterGoods::noted() {
    std::vector<int> ids;
    auto prefs = D::i<PersistentPrefsManager>();
    if (!prefs || !prefs->isReady()) return ids;
    for (auto& pref : D::i<AbstractGEManager>()->getModelManager()->getModels<PersistentPrefModel>()) {
        auto id = letterOf(pref->name());
        if (!id) continue;
        std::string note = prefs->get(pref->name());
        if (!note.starts_with(notedSince)) continue;
        // An unreadable time counts as 0, so such a note is older than the limit of 5,184,000
        // seconds and gets cleared.
        auto since = Text::parse<int64_t>(note.substr(notedSince.size())).value_or(0);
        if (since < TimeUtils::getUnixTimeStamp() - notesLast)
            prefs->set(pref->name(), "", true);
        else
            ids.push_back(*id);
    }
    return ids;
}

void LetterGoods::forgetOld(const std::set<int>& listed) {
    UDModifications changes;
    for (auto& pref : D::i<AbstractGEManager>()->getModelManager()->getModels<PersistentPrefModel>()) {
        auto id = letterOf(pref->name());
        auto mark = std::dynamic_pointer_cast<PersistentPrefUserData>(pref->userData());
        // Only a mark that is paid, old and no longer listed goes; without its mark, a letter that
        // still lies in the box could be paid again.
        if (id && mark && !listed.contains(*id) && Claims::isPaid(pref->name()) &&
            mark->data.lastModificationTime() < TimeUtils::getUnixTimeStamp() - notesLast)
            changes.push_back(UDModification::createStringUDModification<PersistentPrefModel>(
                pref->name(), PersistentPrefUserData::dataFieldName, ""));
    }
    if (!changes.empty()) PlayerWallet::apply(changes);
}

// Amounts of what the player can have. Taken on two devices they count once.
UDModifications LetterGoods::read(const JSONNode& modifications, const std::string& mark) {
    UDModifications goods;
    if (modifications == nullptr) return goods;
    if (!modifications.isArray()) throw JSONError("what a letter brings is no list");
    for (auto& model :
         UDModification_Json_ModelProviderStrategy().loadModels(Type::of<UDModification>(), modifications)) {
        auto change = std::dynamic_pointer_cast<UDModification>(model);
        std::string name = change ? change->model_name_id : "";
        if (change && change->model_id)
            if (auto known =
                    D::i<AbstractGEManager>()->getModelManager()->getModel<ResourceModel>(*change->model_id))
                name = known->name();
        auto resource = PlayerWallet::of(name);
        int64_t amount = change ? change->change.delta.value_or(0) : 0;
        constexpr int64_t most = 1000;
        // Allows 1 to 1000 of a known resource; one bad entry throws, and pay() then gives nothing
        // of the letter.
        if (!resource || change->field_name != ResourceUserData::valueFieldName || amount <= 0 ||
            amount > most)
            throw JSONError("a letter can't bring " + name);
        std::ranges::copy(Gift::of(*resource, int(amount), mark), std::back_inserter(goods));
    }
    return goods;
}

bool LetterGoods::pay(int id, const JSONNode& modifications) {
    ProductModel letter(0, claimOf(id));
    try {
        letter.setModifications(read(modifications, claimOf(id)));
    } catch (const std::exception& fault) {
        DebugConsole::log("Letters", fault.what(), LogType::Warning);
        return false;
    }
    // Nothing to give means nothing to claim, so the pref is only emptied and noted() no longer
    // returns this letter.
    if (letter.modifications().empty()) {
        auto prefs = D::i<PersistentPrefsManager>();
        if (prefs && !prefs->get(claimOf(id)).empty()) prefs->set(claimOf(id), "", true);
        return true;
    }
    auto life = PlayerWallet::of(Resources::lifeResourceName);
    bool bringsLife = std::ranges::any_of(letter.modifications(), [](auto& change) {
        return change->model_name_id == Resources::lifeResourceName;
    });
    // With full lives the whole letter waits, its other goods too, and the note lets it be asked
    // for later.
    if (bringsLife && life->balance() >= life->maxValue()) return false;
    // A claim that is already paid also gives true, as when the server repeats its answer.
    return Claims::pay(letter, {.id = claimOf(id), .mayWait = false}) || Claims::isPaid(claimOf(id));
}

}
