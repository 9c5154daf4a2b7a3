// Packs jointed people: each becomes a blueprint with a Skeleton, and its moves beside it become clips.
#include "engine/base/Text.h"
#include "engine/motion/Bone.h"
#include "packer/Doll.h"
#include "packer/Kinds.h"
#include "packer/Moves.h"
#include "packer/Pictures.h"
#include "packer/Svg.h"
#include "packer/TreeWriter.h"
#include "packer/Yaml.h"

namespace packer {

using engine::Text;

namespace {

constexpr std::string_view dollEnding = ".doll.svg";

// Keeps the slash at the end. Without a slash, npos + 1 is 0 and the folder is empty.
std::string folderOf(const std::string& file) { return file.substr(0, file.rfind('/') + 1); }

// As an author of its bundle names it.
std::string assetOf(const std::string& file) {
    // Both bundles/town/people/captain and town/people/captain give people/captain. The search
    // starts at 8 to pass over "bundles/".
    size_t bundle = file.starts_with("bundles/") ? file.find('/', 8) : file.find('/');
    return file.substr(bundle + 1);
}

// The blueprint as an author would write it.
class DollWriter {
public:
    // Writes the whole blueprint as YAML text at once. The drawing needs at least one view, since
    // the first is the skin set in the Skeleton. The names of clips are put together here and
    // again in packMoves(), and the two must agree.
    DollWriter(Work& work, const Doll& doll, const std::string& file)
        : doll_(doll), things_(Doll::things(work, folderOf(file))),
          name_(assetOf(file.substr(0, file.size() - dollEnding.size()))) {
        std::string moves = folderOf(file) + "moves.tsv", who = name_.substr(name_.rfind('/') + 1);
        std::vector<std::string> clips;
        work.uses[moves] = work.files.stamp(moves); // also when there is none yet
        if (work.files.has(moves))
            for (auto& move : Moves(work, moves).of(who)) clips.push_back(name_ + "/" + move.name + ".clip");
        text_ = "{node: " + who + ", parts: [{Skeleton: {skin: " + doll.views[0].first +
                ", animation: idle, loop: true, clips: [" + Text::join(clips, ", ") + "]}}], children: [";
        for (auto& [view, bones] : doll.views) {
            text_ += "{node: " + view + ", children: [";
            writeBones(bones, "");
            text_ += "]}, ";
        }
        text_ += "]}";
    }
    const std::string& text() const { return text_; }

private:
    // Goes through the whole list for the bones of one parent, then calls itself for each of them.
    // So the nodes nest by parent, even where the drawing has the bones in another order.
    void writeBones(const std::vector<Doll::Bone>& bones, const std::string& parent) {
        for (const Doll::Bone& bone : bones) {
            if (bone.parent != parent) continue;
            // From units of the drawing to those of the world: 100 becomes 0.5. The y is negated
            // below because it points down in the drawing.
            engine::Vec2 joint = bone.joint / float(Doll::unitsPerWorld);
            text_ +=
                Text::format("{{node: {0}, position: [{1}, {2}, 0], parts: [{{Bone: {{order: {3}, looks: {{",
                             bone.name, joint.x, -joint.y, bone.order);
            // These names must be the ones under which packLooks() adds the sprites.
            for (auto& [look, picture] : bone.looks)
                text_ += look + ": " + name_ + "/" + doll_.pictures[picture].name + ".sprite, ";
            // Such a bone is where a hand holds things. It gets a look for each thing in the
            // folder, and one named nothing for the empty hand.
            bool isThing = bone.name.ends_with("_thing");
            if (isThing) text_ += "nothing: ~, ";
            for (auto& thing : isThing ? things_ : std::vector<Doll::Thing>())
                text_ += thing.name + ": " + picture(thing.name) + ", ";
            text_ += "}}}], children: [";
            for (auto& thing : isThing ? things_ : std::vector<Doll::Thing>())
                if (!thing.hanging.empty()) writeHanging(thing, bone.order);
            writeBones(bones, bone.name);
            text_ += "]}, ";
        }
    }

    // The node and its visible look both bear the name of what hangs. packMove() relies on that
    // when it writes a track to show it.
    void writeHanging(const Doll::Thing& thing, int order) {
        engine::Vec2 at = thing.at / float(Doll::unitsPerWorld);
        text_ +=
            Text::format("{{node: {0}, position: [{1}, {2}, 0], parts: [{{Bone: {{order: {3}, hangs: true, "
                         "looks: {{nothing: ~, {0}: {4}}}}}}}]}}, ",
                         thing.hanging, at.x, -at.y, order, picture(thing.hanging));
    }
    std::string picture(const std::string& thing) const { return folderOf(name_) + "hand_" + thing + ".svg"; }

    const Doll& doll_;
    std::vector<Doll::Thing> things_;
    std::string name_; // of the assets: people/captain
    std::string text_;
};

// Draws each picture and cuts off what is empty around it.
void packLooks(Work& work, const Doll& doll, const std::string& name) {
    // Both lists run parallel to doll.pictures, so an empty drawing has to leave an entry too.
    std::vector<engine::Picture> pictures;
    std::vector<engine::Vec2> joints; // in pixels from the lower left
    for (auto& [look, svg] : doll.pictures) {
        auto [whole, origin] = drawSvg(Bytes(svg.begin(), svg.end()), 1);
        // The bounds start inside out, and right and top lie one past the last pixel. A lone pixel
        // at x = 4 gives 4 and 5; with no visible pixel, left stays at or above right, and that is
        // the test for an empty picture.
        int left = whole.width, bottom = whole.height, right = 0, top = 0;
        for (int y = 0; y < whole.height; ++y)
            for (int x = 0; x < whole.width; ++x)
                if (whole.pixels()[size_t(y) * size_t(whole.width) + size_t(x)].a) {
                    left = std::min(left, x), right = std::max(right, x + 1);
                    bottom = std::min(bottom, y), top = std::max(top, y + 1);
                }
        if (left >= right) {
            work.error(work.place(), look + " is empty");
            left = bottom = 0, right = top = 1;
        }
        // A clear rim lets it turn without steps along its edges.
        left = std::max(left - 1, 0), right = std::min(right + 1, whole.width);
        // Kept within the drawing, so at its border there may be no rim.
        bottom = std::max(bottom - 1, 0), top = std::min(top + 1, whole.height);
        pictures.push_back(whole.cut(left, bottom, right - left, top - bottom));
        // The origin is a fraction of the whole drawing. At 0.5 of a width of 160, with 60 cut off
        // at the left, the joint lies at 20.
        joints.push_back(
            {origin.x * float(whole.width) - float(left), origin.y * float(whole.height) - float(bottom)});
    }
    std::vector<Data> looks = packTogether(work, name, pictures);
    for (size_t i = 0; i < looks.size(); ++i) {
        looks[i].add("pixelsPerUnit", Doll::unitsPerWorld);
        // As a fraction of the cut picture: 20 in a width of 40 gives 0.5. It may lie below 0 or
        // above 1 when the art doesn't cover its joint.
        looks[i].add("pivot", Data::List{joints[i].x / float(pictures[i].width),
                                         joints[i].y / float(pictures[i].height)});
        work.assets.push_back({name + "/" + doll.pictures[i].name + ".sprite", "Sprite", looks[i]});
    }
}

// A joint without a dot turns, so head means the field angle, while head.x means x. Times are
// fractions of the move: 0.5 in a move of 2 seconds gives 1. Angles stay as they are, other
// numbers go from drawing units to world units, so 50 gives 0.25. Keys other than those of shows
// have to be numbers.
Data packRow(const Moves::Row& row, double seconds, const std::string& node) {
    std::string field =
        row.joint.find('.') == std::string::npos ? "angle" : row.joint.substr(row.joint.find('.') + 1);
    Data keys = Data::List();
    for (auto& [time, value] : row.keys) {
        Data& key = keys.add(Data::Map{{"time", time * seconds}});
        if (field == "shows")
            key.add("text", value);
        else
            key.add("numbers",
                    Data::List{*Text::parse<double>(value) / (field == "angle" ? 1 : Doll::unitsPerWorld)});
    }
    return Data::Map{{"node", node}, {"component", "Bone"}, {"field", field}, {"keys", keys}};
}

// Makes the clip of one move for one doll, since the paths of its tracks depend on that doll's
// bones.
Data packMove(const Moves::Move& move, const Doll& doll, const std::vector<Doll::Thing>& things) {
    Data tracks = Data::List(), events = Data::List();
    for (const Moves::Row& row : move.rows) {
        if (row.joint == "events") {
            for (auto& [time, operation] : row.keys)
                events.add(Data::Map{{"time", time * move.seconds}, {"operation", operation}});
            continue;
        }
        Moves::Row joint = row;
        // The first key names the thing and the second the hand: rod and right become a row for
        // right_thing.shows with the value rod. So the row must have two keys.
        if (row.joint == "holds") {
            joint = {row.place, row.keys[1].value + "_thing.shows", {row.keys[0]}};
            auto held = std::ranges::find(things, row.keys[0].value, &Doll::Thing::name);
            if (held != things.end() && !held->hanging.empty())
                tracks.add(packRow({row.place, held->hanging + ".shows", {{0, held->hanging}}}, move.seconds,
                                   doll.path(row.keys[1].value + "_thing") + "/" + held->hanging));
        }
        std::string bone = joint.joint.substr(0, joint.joint.find('.'));
        // A row for a joint that this doll lacks gives no track. packMoves() reports it.
        if (doll.find(bone)) tracks.add(packRow(joint, move.seconds, doll.path(bone)));
    }
    return Data::Map{{"length", move.seconds},
                     {"loop", move.loop},
                     {"way", move.way},
                     {"tracks", tracks},
                     {"events", events}};
}

}

// Goes through text so that a doll is read like a blueprint written by hand, with problems
// reported under the drawing's path. The temporary Doll lives until the end of this statement,
// which is as long as the writer refers to it.
Source readDoll(Work& work, const std::string& file) {
    return readYaml(DollWriter(work, Doll(work, file), file).text(), work.files.pathOf(file), work.problems);
}

// The drawing is read twice, once for its sprites and once for the blueprint that names them.
void packDoll(Work& work) {
    std::string name = work.path.substr(0, work.path.size() - dollEnding.size());
    packLooks(work, Doll(work, work.file), name);
    auto tree = Tree::ofBlueprint(work, readDoll(work, work.file));
    work.assets.push_back({name + ".blueprint", "SceneNode", TreeWriter(work, *tree).write(*tree)});
}

// Makes a clip for each doll in the folder and each move that is meant for it. Errors in rows wait
// until the dolls are read, so that a row used by several of them is reported once and not for
// each doll.
void packMoves(Work& work) {
    Moves moves(work, work.file);
    std::string folder = folderOf(work.file);
    auto things = Doll::things(work, folder);
    std::vector<Doll> dolls;
    // If several dolls lack the joint, the one read last is named.
    std::map<int, std::string> lacking; // somebody without the joint of a row, by its line
    for (const std::string& name : work.list(folder)) {
        if (!name.ends_with(dollEnding)) continue;
        // The reference holds for this round alone, as the next doll may move the vector.
        const Doll& doll = dolls.emplace_back(work, folder + name);
        std::string who = name.substr(0, name.size() - dollEnding.size());
        for (auto& move : moves.of(who)) {
            work.assets.push_back({folderOf(work.path) + who + "/" + move.name + ".clip", "Move",
                                   packMove(move, doll, things)});
            for (const Moves::Row& row : move.rows)
                if (row.joint != "events" && row.joint != "holds" &&
                    !doll.find(row.joint.substr(0, row.joint.find('.'))))
                    lacking[row.place.line()] = who;
        }
    }
    // The name all needs no drawing; other names do.
    for (auto& [who, place] : moves.people())
        if (who != "all" && !work.files.has(folder + who + std::string(dollEnding)))
            work.error(place, "there is no doll " + who);
    for (const Moves::Row& row : moves.rows()) {
        std::vector<std::string> words = Text::split(row.joint, ".");
        if (words[0] == "front" || words[0] == "side" || words[0] == "back") words.erase(words.begin());
        if (words[0] == "events") continue;
        if (words[0] == "holds") {
            if (std::ranges::find(things, row.keys[0].value, &Doll::Thing::name) == things.end())
                work.error(row.place, "there is no hand_" + row.keys[0].value + ".svg");
            continue;
        }
        // From the general to the particular: a joint that no doll has, then one that somebody
        // lacks, and last a look that none of the dolls can show. So a misspelt joint gives one
        // error, and not a second about its looks.
        if (std::ranges::none_of(dolls, [&](const Doll& doll) { return doll.find(words[0]); }))
            work.error(row.place, "no doll has the joint " + words[0]);
        else if (auto who = lacking.find(row.place.line()); who != lacking.end())
            work.error(row.place, who->second + " has no joint " + words[0]);
        else if (words.size() > 1 && words[1] == "shows")
            for (auto& key : row.keys)
                if (std::ranges::none_of(dolls,
                                         [&](const Doll& doll) { return doll.shows(words[0], key.value); }))
                    work.error(row.place, "no doll's " + words[0] + " shows " + key.value);
    }
}

}
