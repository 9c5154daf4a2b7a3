/*
 * Takes a figure's drawing apart by searching its text for tags, without building an XML tree. The
 * constructor walks the top groups: defs go into the head that later pictures share, and other
 * groups become views, whose bones are read recursively. Each look is stored as a drawing of its
 * own, and equal drawings are stored once. The remaining methods answer questions by bone name, or
 * list what lies beside the drawing to be held.
 */
#include "packer/Doll.h"

#include "engine/base/Error.h"
#include "engine/base/Text.h"

namespace packer {

using engine::Text;

// Works with positions in the text, which has to outlive the reader.
struct Doll::Reader {
    Doll& doll;
    std::string_view text;
    std::string head; // of each picture's drawing
    std::map<std::string_view, size_t> known = {};
    // Runs on through the whole drawing in steps of two. The odd numbers stay free for what is
    // held, just below its hand.
    int order = 0;

    // The end of the element that starts here.
    size_t end(size_t start) const {
        // An opening tag adds one, a closing tag takes one away, and a tag ending in /> changes
        // nothing. For <g><path/></g> the depth is 1, 1, 0, and the element ends there.
        int depth = 0;
        for (size_t at = start;; ++at) {
            size_t open = text.find('<', at);
            at = text.find('>', open);
            if (at == text.npos) throw engine::Error("an element has no end");
            if (text[open + 1] == '/')
                --depth;
            else if (text[at - 1] != '/')
                ++depth;
            if (depth == 0) return at + 1;
        }
    }

    // Searches the start tag alone. The space before the name keeps id from being found within
    // data-id. A missing attribute gives an empty string.
    std::string attribute(size_t start, std::string_view name) const {
        std::string_view tag = text.substr(start, text.find('>', start) - start);
        std::string wanted = " " + std::string(name) + "=\"";
        size_t from = tag.find(wanted);
        if (from == tag.npos) return "";
        from += wanted.size();
        return std::string(tag.substr(from, tag.find('"', from) - from));
    }

    // Calls `visit` with the start and the end of each element in the one that starts here.
    template<class Visit> void each(size_t start, const Visit& visit) const {
        // The last tag in the element is its closing one, where the walk must stop. Jumping from
        // the end of one child to the next visits direct children, not what lies within them.
        size_t last = text.rfind('<', end(start) - 1);
        for (size_t at = text.find('<', text.find('>', start)); at < last; at = text.find('<', at)) {
            size_t next = end(at);
            visit(at, next);
            at = next;
        }
    }

    void readView(size_t start, const std::string& view) {
        doll.views.push_back({view, {}});
        each(start, [&](size_t from, size_t) { readBone(from, ""); });
    }

    // The id must hold a dot, as in front.head; at(1) throws otherwise. A data-parent goes before
    // the bone in whose group this one stands.
    void readBone(size_t start, const std::string& outer) {
        auto names = Text::split(attribute(start, "id"), ".");
        // "translate(12 30)" is split into "translate(12" and "30)", and number() strips both to
        // 12 and 30. What is missing or no number counts as 0.
        auto place = Text::split(attribute(start, "transform"), " ");
        auto number = [&](size_t i) {
            auto text = i < place.size() ? place[i].substr(place[i].find('(') + 1) : "";
            return Text::parse<float>(text.substr(0, text.find(')'))).value_or(0);
        };
        auto& bones = doll.views.back().second;
        // Nested bones are pushed to the same vector and may move it, so this bone is reached by
        // its index and not by a reference.
        size_t index = bones.size();
        std::string parent = attribute(start, "data-parent");
        bones.push_back({names.at(1), parent.empty() ? outer : parent, {number(0), number(1)}});
        std::string own; // what takes no turns
        // The parts of the id tell what a child is: two make a nested bone, three a look with a
        // name, and anything else is art of the bone's own.
        each(start, [&](size_t from, size_t to) {
            size_t parts = Text::split(attribute(from, "id"), ".").size();
            if (parts == 2) return readBone(from, names[1]);
            if (parts != 3) {
                // The number is taken at the first piece of art, not when the look is added after
                // the loop. Nested bones would have taken lower numbers by then, and the torso
                // would be drawn over its head.
                if (own.empty()) bones[index].order = order += 2;
                return void(own += text.substr(from, to - from));
            }
            size_t inner = text.find('>', from) + 1;
            addLook(bones[index], Text::split(attribute(from, "id"), ".")[2],
                    text.substr(inner, text.rfind('<', to - 1) - inner));
        });
        if (!own.empty()) addLook(bones[index], "picture", own);
        // What is held lies below the hand.
        if (bones[index].looks.empty()) bones[index].order = -1;
    }

    void addLook(Bone& bone, const std::string& name, std::string_view art) {
        if (!bone.order) bone.order = order += 2;
        std::string svg = head + std::string(art) + "</svg>";
        // Equal drawings share one picture across bones and views, and it keeps the name under
        // which it came first.
        auto same = std::ranges::find(doll.pictures, svg, &Picture::svg);
        if (same == doll.pictures.end())
            same = doll.pictures.insert(same, {doll.views.back().first + "/" + bone.name + "/" + name, svg});
        bone.looks.emplace_back(name, size_t(same - doll.pictures.begin()));
    }
};

Doll::Doll(Work& work, const std::string& file) {
    std::string text = work.readText(file);
    Reader reader{*this, text, ""};
    size_t top = text.find("<svg");
    if (top == text.npos) throw engine::Error("is no drawing");
    // No picture reaches further than this from its joint.
    reader.head =
        R"(<svg xmlns="http://www.w3.org/2000/svg" width="320" height="320" viewBox="-160 -160 320 320">)";
    reader.each(top, [&](size_t from, size_t to) {
        // The head reaches just the pictures read after it, so defs have to stand before the views
        // that use them.
        if (text.compare(from, 5, "<defs") == 0)
            reader.head += text.substr(from, to - from);
        else
            reader.readView(from, reader.attribute(from, "id"));
    });
    // Bones without looks carry -1 until now, because the hand's number is sure only once its view
    // is read. With a hand at 8, what it holds gets 7.
    for (auto& [view, bones] : views)
        for (Bone& bone : bones)
            if (bone.order < 0)
                for (const Bone& hand : bones)
                    if (hand.name == bone.parent) bone.order = hand.order - 1;
}

std::vector<Doll::Thing> Doll::things(Work& work, const std::string& folder) {
    std::vector<Thing> things;
    for (const std::string& name : work.list(folder)) {
        if (!name.starts_with("hand_") || !name.ends_with(".svg")) continue;
        // Cuts "hand_" and ".svg", nine characters in all: hand_rod.svg gives rod.
        Thing& thing = things.emplace_back(name.substr(5, name.size() - 9));
        std::string text = work.readText(folder + name), mark = "data-hangs=\"";
        size_t from = text.find(mark);
        if (from == text.npos) continue;
        from += mark.size();
        auto words = Text::split(text.substr(from, text.find('"', from) - from), " ");
        // Missing words become empty strings, so a position left out is read as 0.
        words.resize(3);
        thing.hanging = words[0];
        thing.at = {Text::parse<float>(words[1]).value_or(0), Text::parse<float>(words[2]).value_or(0)};
    }
    return things;
}

// The first view that has the bone wins, so path() and shows() answer from that view.
const Doll::Bone* Doll::find(std::string_view name) const {
    for (auto& [view, bones] : views)
        for (const Bone& bone : bones)
            if (bone.name == name) return &bone;
    return nullptr;
}

// Climbs from parent to parent until a bone has none. An unknown name comes back as it is.
std::string Doll::path(const std::string& name) const {
    const Bone* bone = find(name);
    return !bone || bone->parent.empty() ? name : path(bone->parent) + "/" + name;
}

bool Doll::shows(const std::string& name, const std::string& look) const {
    const Bone* bone = find(name);
    return bone && std::ranges::any_of(bone->looks, [&](auto& one) { return one.first == look; });
}

}
