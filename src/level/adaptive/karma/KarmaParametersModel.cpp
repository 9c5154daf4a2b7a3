/*
 * Holds the tables by which karma is recalculated, and looks them up by progress, karma and
 * attempt. A model comes from the built-in table, from the JSON that toJson writes, or from the
 * server's flat records, which are sorted into the same tiers, rows and cells. The readers throw
 * JSONError on bad input; as each fills a local model and returns it at the end, no half-read one
 * gets out.
 */
#include "level/adaptive/karma/KarmaParametersModel.h"

#include "core/json/JSON.h"

namespace game {

namespace {

using Cell = KarmaParametersModel::Cell;
using Tier = KarmaParametersModel::Tier;

// By karma and tier. "=" replaces karma.
constexpr const char* builtInTable[]{
    "=-8   =-9   =-9.5 -2",    //
    "=-6   =-7   =-7.5 =-10",  // above -10
    "=-4   =-5   =-5.5 =-9",   // -8
    "=-2   =-3   =-3.5 =-7",   // -6
    "=-1   =-1.5 =-1.5 =-5",   // -4
    "=-0.5 =-1   =-0.7 =-3",   // -2
    "=-0.3 =-0.5 =-0.3 =-1.5", // -1
    "=0    =-0.3 =0    =-1",   // -0.5
    "0.3   =0    0.2   =-0.5", // 0
    "0.3   0.2   0.3   =-0.3", // 0.1
    "0.5   0.3   0.5   =0",    // 0.5
    "1     0.5   1     0.2",   // 1
    "1.5   1     1.5   0.3",   // 2
    "2     1.5   2     0.5",   // 4
    "2     2     2.5   1",     // 6
    "2     2.5   3     1.5",   // 8
    "2     3     4     2",     // 10
};

// The comparison is negated so that NaN fails it too. The limit of a million also means that
// callers can cast the result to int without overflow; the cast drops fractions.
float readNumber(const JSONNode& json) {
    auto value = Text::parse<float>(json.value());
    if (!value || !(std::abs(*value) <= 1e6f)) throw JSONError("no number: \"" + json.value() + '"');
    return *value;
}

bool readBool(const JSONNode& json) {
    auto value = Text::parse<bool>(json.value());
    if (!value) throw JSONError("neither true nor false: \"" + json.value() + '"');
    return *value;
}

// Throws on anything but an array, so a wrong type is not taken for an empty list.
std::vector<JSONNode> readList(const JSONNode& json, const char* key) {
    if (!json[key].isArray()) throw JSONError(std::string(key) + " is no list");
    return json[key].childs();
}

std::vector<float> readNumbers(const JSONNode& json, const char* key) {
    std::vector<float> numbers;
    for (auto& one : readList(json, key)) numbers.push_back(readNumber(one));
    return numbers;
}

JSONNode writeNumbers(const std::vector<float>& numbers) {
    JSONArray json;
    for (float one : numbers) json.add(Text::toText(one));
    return json;
}

// Values and kinds come as two tables of the same shape and are joined cell by cell. The first row
// of values sets the width for both. Without rows the tier is still valid, and findCell then finds
// nothing in it.
Tier readTier(const JSONNode& json) {
    Tier tier{readNumbers(json, "karmaBorders"), {}};
    auto values = readList(json, "recountTable"), kinds = readList(json, "isAbsolute");
    for (size_t row = 0; row < values.size(); ++row) {
        auto& cells = tier.recountTable.emplace_back();
        int columns = values[0].count();
        // The row count is tested first, so kinds[row] is not read past its end.
        if (row >= kinds.size() || values[row].count() != columns || kinds[row].count() != columns)
            throw JSONError("the rows of a table differ");
        for (int i = 0; i < columns; ++i)
            cells.push_back({readNumber(values[row][i]), readBool(kinds[row][i])});
    }
    return tier;
}

// The reverse of readTier: each cell is split between two tables, at the same row and column in
// both.
JSONNode writeTier(const Tier& tier) {
    JSONClass json;
    JSONArray values, kinds;
    for (auto& row : tier.recountTable) {
        JSONArray rowValues, rowKinds;
        for (auto& cell : row) {
            rowValues.add(Text::toText(cell.value));
            rowKinds.add(cell.isAbsolute ? "True" : "False");
        }
        values.add(rowValues);
        kinds.add(rowKinds);
    }
    json["karmaBorders"] = writeNumbers(tier.karmaBorders);
    json["recountTable"] = values;
    json["isAbsolute"] = kinds;
    return json;
}

// The cells of a tier come one by one, each with the lower bounds of its karma and of its attempts.
Tier readServerTier(const std::vector<JSONNode>& deltas) {
    // The set sorts the bounds and merges equal ones, so the records may come in any order. A
    // bound's place in it becomes the number of its row.
    std::set<float> bounds;
    int columns = 0;
    for (auto& delta : deltas) {
        bounds.insert(readNumber(delta["current_karma_lower_bound"]));
        columns = std::max(columns, int(readNumber(delta["attempt_lower_bound"])));
    }
    // A full table has one record for each pair: 3 bounds and 2 attempts need 6. This also keeps
    // the table allocated next no larger than the number of records.
    if (bounds.size() * size_t(columns) != deltas.size()) throw JSONError("Not all records present");
    std::vector<std::vector<std::optional<Cell>>> table(bounds.size());
    for (auto& row : table) row.resize(columns);
    for (auto& delta : deltas) {
        // The bound was inserted in the loop above, so it is found.
        auto group = bounds.find(readNumber(delta["current_karma_lower_bound"]));
        int attempt = int(readNumber(delta["attempt_lower_bound"]));
        // 0 would lead to column -1 below.
        if (attempt < 1) throw JSONError("attempts count from 1");
        table[std::distance(bounds.begin(), group)][attempt - 1] = {readNumber(delta["delta"]),
                                                                    readBool(delta["is_absolute"])};
    }
    Tier tier;
    // The lowest bound is left out, as nothing lies beneath it: -10, -5 and 0 give the borders -5
    // and 0 for three rows. An empty set has no first element to step over.
    if (!bounds.empty()) tier.karmaBorders.assign(std::next(bounds.begin()), bounds.end());
    for (auto& row : table)
        for (auto& cells = tier.recountTable.emplace_back(); auto& cell : row) {
            // The count alone does not prove the table full: with 2 bounds and 2 attempts, one
            // pair sent twice and another left out still make 4 records. The gap shows here.
            if (!cell) throw JSONError("Not all records present");
            cells.push_back(*cell);
        }
    return tier;
}

}

// Spreads each line of the text over the four tiers, one cell for each. These rows have a single
// column, so the attempt makes no difference until other tables are loaded.
KarmaParametersModel::KarmaParametersModel() : tiers(4) {
    for (auto& tier : tiers)
        tier.karmaBorders = {-10, -8, -6, -4, -2, -1, -0.5f, 0, 0.1f, 0.5f, 1, 2, 4, 6, 8, 10};
    for (const char* cells : builtInTable) {
        std::istringstream row(cells);
        for (auto& tier : tiers) {
            std::string cell;
            row >> cell;
            bool isAbsolute = cell[0] == '=';
            // The flag serves as 0 or 1 characters to skip: "=-8" becomes an absolute -8, "0.3" a
            // relative 0.3. The parsed value is used unchecked, so each line of the table must
            // hold four numbers.
            tier.recountTable.push_back({{*Text::parse<float>(cell.substr(isAbsolute)), isAbsolute}});
        }
    }
}

// Chooses the tier by progress, the row by karma and the column by attempt. Returns null where the
// tables have no such place. The pointer leads into this model and holds as long as its tables are
// not changed.
const Cell* KarmaParametersModel::findCell(float karma, int attempt, float progress, bool useKarmaFix) const {
    // A tier reaches up to and including the next border: with borders 0, 0.5 and 1, progress 0.5
    // is in tier 0 and 0.6 in tier 1.
    size_t place = 0;
    while (place + 1 < tierBorders.size() && progress > tierBorders[place + 1]) ++place;
    if (place + 1 >= tierBorders.size()) place = 0; // there is no such progress
    // The lists of borders and tiers are read separately, so their lengths need not match.
    if (place >= tiers.size()) return nullptr;
    auto& [borders, table] = tiers[place];
    // Counts the borders strictly below karma, so one that equals karma is not passed yet. The
    // borders must be in ascending order.
    size_t passed = std::ranges::lower_bound(borders, karma) - borders.begin();
    size_t row = passed ? passed - 1 : 0;
    if (!useKarmaFix) row *= 2;
    if (row >= table.size() || table[row].empty()) return nullptr;
    // The attempt is a column counted from 0. Past the last column the last one goes on being
    // used, and negative attempts take the first. The row must not be empty here, or the upper
    // limit would be -1.
    return &table[row][std::clamp(attempt, 0, int(table[row].size()) - 1)];
}

// An absolute cell replaces karma, a relative one is added: from karma 1, "=-2" leads to -2 and
// "0.5" to 1.5. Without a cell karma stays. The sum is not bounded here: 10 and 4 make 14.
float KarmaParametersModel::recountKarma(float karma, int attempt, float progress, bool useKarmaFix) const {
    auto* cell = findCell(karma, attempt, progress, useKarmaFix);
    if (!cell) return karma;
    return cell->isAbsolute ? cell->value : karma + cell->value;
}

// Writes the keys that fromJson reads, so a new field has to be added to both.
JSONNode KarmaParametersModel::toJson() const {
    JSONClass json;
    json["decreaseOnStars"] = writeNumbers(decreaseOnStars);
    json["decreaseOnSuccessiveWins"] = writeNumbers(decreaseOnSuccessiveWins);
    json["tierBorders"] = writeNumbers(tierBorders);
    json["overrideAttemptsAmulet"] = std::to_string(overrideAttemptsAmulet);
    json["overrideAttemptsBooster"] = std::to_string(overrideAttemptsBooster);
    json["overrideValueAmulet"] = Text::toText(overrideValueAmulet);
    json["overrideValueBooster"] = Text::toText(overrideValueBooster);
    json["startFromLevel"] = std::to_string(startFromLevel);
    JSONArray list;
    for (auto& tier : tiers) list.add(writeTier(tier));
    json["tiers"] = list;
    return json;
}

KarmaParametersModel KarmaParametersModel::fromJson(const JSONNode& json) {
    KarmaParametersModel model;
    model.decreaseOnStars = readNumbers(json, "decreaseOnStars");
    model.decreaseOnSuccessiveWins = readNumbers(json, "decreaseOnSuccessiveWins");
    model.tierBorders = readNumbers(json, "tierBorders");
    // A new model already has the four built-in tiers; those read would be appended after them.
    model.tiers.clear();
    for (auto& tier : readList(json, "tiers")) model.tiers.push_back(readTier(tier));
    model.overrideAttemptsBooster = int(readNumber(json["overrideAttemptsBooster"]));
    model.overrideAttemptsAmulet = int(readNumber(json["overrideAttemptsAmulet"]));
    model.overrideValueBooster = readNumber(json["overrideValueBooster"]);
    model.overrideValueAmulet = readNumber(json["overrideValueAmulet"]);
    model.startFromLevel = int(readNumber(json["startFromLevel"]));
    return model;
}

// The server sends tiers, cells and settings as three flat lists, linked by tier ids. Tiers are
// put in order of progress first, so that a border and its tier get the same index.
KarmaParametersModel KarmaParametersModel::fromServerJson(const JSONNode& json) {
    KarmaParametersModel model;
    // Progress comes in percent and is kept as a share: 25 becomes 0.25. Of two tiers with the
    // same bound the first stays.
    std::map<float, std::string> tiers; // their ids, by the progress from which they hold
    for (auto& tier : readList(json, "levelProgressTiers"))
        tiers.emplace(readNumber(tier["progress_lower_bound"]) / 100, tier["id"].value());
    std::map<std::string, std::vector<JSONNode>> deltas; // by the id of their tier
    for (auto& delta : readList(json, "deltas"))
        deltas[delta["level_progress_tier_id"].value()].push_back(delta);
    model.tierBorders.clear();
    model.tiers.clear();
    // An id without records gets an empty list from the map and so a tier without rows, in which
    // karma stays as it is. Records with an unknown tier id are not used.
    for (auto& [border, id] : tiers) {
        model.tierBorders.push_back(border);
        model.tiers.push_back(readServerTier(deltas[id]));
    }

    // Both lists get their full size before the maps below take pointers into them; resizing them
    // later would leave those pointers dangling. Index 0 has no setting and stays 0.
    model.decreaseOnStars.assign(4, 0);
    model.decreaseOnSuccessiveWins.assign(7, 0);
    auto& stars = model.decreaseOnStars;
    auto& wins = model.decreaseOnSuccessiveWins;
    // The index is the number of stars or of wins in a row; the entry after the fifth win takes
    // the last place.
    const std::map<std::string, float*> values{
        {"FIRST_ATTEMPT_1_STAR", &stars[1]},
        {"FIRST_ATTEMPT_2_STARS", &stars[2]},
        {"FIRST_ATTEMPT_3_STARS", &stars[3]},
        {"WINNING_STREAK_1", &wins[1]},
        {"WINNING_STREAK_2", &wins[2]},
        {"WINNING_STREAK_3", &wins[3]},
        {"WINNING_STREAK_4", &wins[4]},
        {"WINNING_STREAK_5", &wins[5]},
        {"WINNING_STREAK_NEXT", &wins[6]},
        {"KARMA_OVERRIDE_AMULET", &model.overrideValueAmulet},
        {"KARMA_OVERRIDE_BOOSTER", &model.overrideValueBooster},
    };
    // Kept apart from the values above because these targets are int, and the number read is cut
    // to a whole one.
    const std::map<std::string, int*> counts{
        {"KARMA_OVERRIDE_AMULET_ATTEMPTS", &model.overrideAttemptsAmulet},
        {"KARMA_OVERRIDE_BOOSTER_ATTEMPTS", &model.overrideAttemptsBooster},
        {"START_IMPEDING_FROM_LEVEL", &model.startFromLevel},
    };
    // Settings may come in any order, and of a repeated key the last counts. A value is parsed
    // once its key is known, so an unknown setting may hold any text. Those that are not sent keep
    // what the model had: 0 for the decreases, its defaults for the rest.
    for (auto& setting : readList(json, "settings")) {
        std::string key = setting["key"].value();
        if (auto value = values.find(key); value != values.end())
            *value->second = readNumber(setting["value"]);
        if (auto count = counts.find(key); count != counts.end())
            *count->second = int(readNumber(setting["value"]));
    }
    return model;
}

}
