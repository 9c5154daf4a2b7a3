/*
 * Reads a table of moves, one row for each joint of a person, and puts together the moves of one
 * person. The constructor passes the lines on in their order, which matters: a row of keys takes
 * its times from the "at" row before it for the same move and person. Afterwards `of` merges the
 * rows for "all" with the person's own and splits a move by views where needed.
 */
#include "packer/Moves.h"

#include "engine/base/Text.h"

namespace packer {

using engine::Text;

namespace {

constexpr std::string_view views[] = {"front", "side", "back"};

// Its view, if it is for one.
std::string_view viewOf(std::string_view joint) {
    // "side.arm" gives "side", "arm" gives nothing, and a joint without a dot is compared whole.
    std::string_view first = joint.substr(0, joint.find('.'));
    return std::ranges::find(views, first) == std::end(views) ? "" : first;
}

}

Moves::Moves(Work& work, const std::string& file) {
    auto lines = Text::split(work.readText(file), "\n");
    // The first line is skipped, and i + 1 is the line as an editor counts it. Trimming takes the
    // \r of Windows line ends.
    for (size_t i = 1; i < lines.size(); ++i)
        if (!lines[i].empty())
            read(work, Place(work.files.pathOf(file), int(i) + 1),
                 Text::split(Text::trim(lines[i], "\r"), "\t"));
}

void Moves::read(Work& work, const Place& place, const std::vector<std::string>& cells) {
    if (cells.size() < 4) return work.error(place, "a row is a move, a person, a joint and its keys");
    auto number = [&](const std::string& cell) {
        auto number = Text::parse<double>(cell);
        if (!number) work.error(place, cell + " is no number");
        return number.value_or(0);
    };
    auto move = std::ranges::find(moves_, cells[0], [](auto& move) { return move.first; });
    // New moves go to the end, so they stay in the order of the table.
    if (move == moves_.end()) move = moves_.insert(move, {cells[0], {}});
    Part& part = move->second[cells[1]];
    people_.emplace(cells[1], place);
    const std::string& joint = cells[2];
    if (joint == "seconds") {
        part.seconds = number(cells[3]);
        part.loop = cells.size() > 4 && cells[4] == "loop";
    } else if (joint == "step") {
        part.step = number(cells[3]);
    } else if (joint == "at") {
        // Replaces the earlier times, and only for rows that follow. After 0, 0.5, 1 the third key
        // of a row lies at 1.
        part.at.clear();
        for (size_t i = 3; i < cells.size(); ++i) part.at.push_back(number(cells[i]));
        if (!std::ranges::is_sorted(part.at) || part.at.back() > 1)
            work.error(place, "the times run from 0 to 1");
    } else if (joint.ends_with("holds")) {
        if (cells.size() != 5) return work.error(place, "wanted a thing and a hand, near or far");
        std::string view(viewOf(joint));
        // The thing and the hand travel as two keys at time 0, in this order.
        part.rows.push_back(
            {place, view + (view.empty() ? "" : ".") + "holds", {{0, cells[3]}, {0, cells[4]}}});
    } else {
        Row row{place, joint, {}};
        bool isWord = joint == "events" || joint.ends_with(".shows");
        for (size_t i = 3; i < cells.size(); ++i) {
            // An empty cell sets no key but still uses up its time, so the keys after it stay in
            // their columns.
            if (cells[i].empty()) continue;
            if (i - 3 >= part.at.size()) return work.error(place, "there are more keys than times");
            // Called for its complaint only; the key keeps the text.
            if (!isWord) number(cells[i]);
            row.keys.push_back({part.at[i - 3], cells[i]});
        }
        part.rows.push_back(row);
    }
    // Rows for seconds, step or times add nothing to part.rows, whose last row is then from an
    // earlier line. Comparing the lines keeps it from being added twice.
    if (!part.rows.empty() && part.rows.back().place.line() == place.line()) all_.push_back(part.rows.back());
}

std::vector<Moves::Move> Moves::of(const std::string& who) const {
    std::vector<Move> found;
    for (auto& [name, parts] : moves_) {
        auto own = parts.find(who);
        // Rows for "all" alone don't give a person the move; at least one row of their own is
        // needed, which also brings the length and the loop.
        if (own == parts.end()) continue;
        std::map<std::string, Row> rows;
        if (auto all = parts.find("all"); all != parts.end())
            for (const Row& row : all->second.rows) rows[row.joint] = row;
        // Comes second, so that a person's own row replaces the one for "all" with the same joint.
        for (const Row& row : own->second.rows) rows[row.joint] = row;

        const Part& part = own->second;
        Move move{name, part.seconds, 2 * part.step, part.loop};
        for (auto& [joint, row] : rows)
            if (viewOf(joint).empty()) move.rows.push_back(row);
        // No row is for a view, so one move serves all three. Otherwise "walk" becomes
        // "walk.front", "walk.side" and "walk.back".
        if (move.rows.size() == rows.size()) {
            found.push_back(move);
            continue;
        }
        for (std::string_view view : views) {
            Move seen = move;
            seen.name += "." + std::string(view);
            for (auto& [joint, row] : rows) {
                if (viewOf(joint) != view) continue;
                Row own{row.place, joint.substr(view.size() + 1), row.keys};
                // A row for the view takes the place of the common one: "side.arm" replaces "arm"
                // in the side view only.
                std::erase_if(seen.rows, [&](const Row& old) { return old.joint == own.joint; });
                seen.rows.push_back(own);
            }
            found.push_back(seen);
        }
    }
    return found;
}

}
