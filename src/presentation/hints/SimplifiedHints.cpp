/*
 * Finds which elements of a level the player has not been told about, and makes one hint for each
 * row of the table with the places to light up. getHints() first runs migrate(), then collects the
 * new rows from the cell and block banks, then searches the positions. It marks nothing as told:
 * the hint carries its tag, and setHint() must be called with that.
 */
#include "presentation/hints/SimplifiedHints.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/ILevelManager.h"
#include "data/entities/Player.h"

namespace game {

DESCRIBE(SimplifiedHints::HintSettings) {
    d.field("tag", &HintSettings::tag);
    d.field("views", &HintSettings::views);
    d.field("localizationKey", &HintSettings::localizationKey).tag("names", "texts");
    d.field("whenInTheWay", &HintSettings::whenInTheWay).tag("names", "texts");
    d.field("startLevel", &HintSettings::startLevel);
}
DESCRIBE(SimplifiedHints) {
    d.base<Assetlet>();
    d.field("settings", &SimplifiedHints::settings);
}

namespace {

// While the prefs are not ready, nothing counts as told, setHint() does nothing and migrate()
// leaves its mark unset, so it tries again at the next call.
Service<IPersistentPrefs> memory() { // or none
    auto prefs = D::i<IPersistentPrefs>();
    return prefs && prefs->isReady() ? prefs : Service<IPersistentPrefs>();
}

}

bool SimplifiedHints::hintWasShown(const std::string& tag) const {
    auto prefs = memory();
    return prefs && !prefs->getString(prefix + tag, "").empty();
}

void SimplifiedHints::setHint(const std::string& tag) const {
    if (auto prefs = memory()) prefs->setString(prefix + tag, "1");
}

const SimplifiedHints::HintSettings* SimplifiedHints::getHintByTag(const std::string& tag) const {
    auto found = std::ranges::find(settings, tag, &HintSettings::tag);
    return found == settings.end() ? nullptr : &*found;
}

const SimplifiedHints::HintSettings* SimplifiedHints::getHintFor(const std::string& view) const {
    // If several rows list the view, the first one wins. The pointer leads into settings and lasts
    // only as long as that vector is unchanged.
    auto found =
        std::ranges::find_if(settings, [&](auto& row) { return std::ranges::count(row.views, view); });
    return found == settings.end() ? nullptr : &*found;
}

void SimplifiedHints::migrate() const {
    auto prefs = memory();
    if (!prefs || !prefs->getString(migratedPref, "").empty()) return;
    int won = Player::level() - 1;
    // For a startLevel of 10, a player at level 11 has won 10 and counts as told; one at level 10
    // has won 9 and still gets the hint.
    for (auto& row : settings)
        if (row.startLevel && won >= row.startLevel) setHint(row.tag);
    // Written last, so that a run that was cut short is done again; setting a tag twice does no
    // harm. No row may have the tag "m", as its key would be this one.
    prefs->setString(migratedPref, "1");
}

std::vector<InGameHintNewModel> SimplifiedHints::getHints(const InGameModel& level) const {
    migrate();
    std::vector<const HintSettings*> fresh;
    auto meet = [&](auto& bank) {
        for (auto& model : bank)
            if (auto* row = getHintFor(model->view);
                row && !std::ranges::count(fresh, row) && !hintWasShown(row->tag))
                fresh.push_back(row);
    };
    meet(level.cellBank);
    meet(level.blockBank);

    // Only the sector with the lowest id is searched, along with positions that have none: with
    // ids 2 and 3, what stands in 3 alone is left out.
    int firstSector = std::numeric_limits<int>::max();
    for (auto& position : level.cellPositionModels)
        for (int id : position->sectorIDs) firstSector = std::min(firstSector, id);

    std::vector<InGameHintNewModel> hints;
    for (auto* row : fresh) {
        InGameHintNewModel hint;
        hint.message = row->localizationKey;
        hint.tag = row->tag;
        auto isOfIt = [&](const auto& model) { return model && std::ranges::count(row->views, model->view); };
        for (auto& position : level.cellPositionModels) {
            auto& sectors = position->sectorIDs;
            bool isInSight = sectors.empty() || std::ranges::count(sectors, firstSector);
            if (isInSight &&
                (std::ranges::any_of(position->cellStack,
                                     [&](int id) { return isOfIt(InGameModel::byId(level.cellBank, id)); }) ||
                 std::ranges::any_of(position->blockStack,
                                     [&](int id) { return isOfIt(level.getBlockModelByID(id)); })))
                hint.visibleCellPos.push_back({position->column, position->row});
        }
        // What is in a bank but not in sight gives no hint, and stays new for a later level.
        if (!hint.visibleCellPos.empty()) hints.push_back(hint);
    }
    return hints;
}

}
