/*
 * Flattens the tree of a packed scene into a list of nodes, and takes from it the things with
 * their states or the names of the fogs. A group points to its member by position in that list, so
 * each parent must come before its children, and groups are looked up only once the list is
 * complete.
 */
#include "dialogue/script/IslandThings.h"

namespace game {

namespace {

struct Node {
    std::string name;
    IslandThings::States states;
    std::optional<size_t> member; // of a group, which has the states of its members
    bool isFog = false;
};

void readNode(const Data& data, std::vector<Node>& nodes) {
    Node node{data["node"].text(), {}, {}};
    for (auto& [part, fields] : data["parts"].map()) {
        node.isFog |= part == "QuestDependantFogOfWar";
        for (const Data& state : fields["stateList"].list()) node.states.push_back(state["name"].text());
        // Only the first member counts; the first value of its reference is the position in the
        // list.
        if (auto& members = fields["groupObjects"].list(); !members.empty())
            node.member = size_t(members[0][size_t(0)].whole());
    }
    nodes.push_back(std::move(node));
    for (const Data& child : data["children"].list()) readNode(child, nodes);
}

// In the order by which references count them.
std::vector<Node> nodesOf(const Data& scene) {
    std::vector<Node> nodes;
    for (const Data& node : scene["nodes"].list()) readNode(node, nodes);
    return nodes;
}

}

std::vector<std::string> IslandThings::fogs(const Data& scene) {
    std::vector<std::string> fogs;
    for (const Node& node : nodesOf(scene))
        if (node.isFog) fogs.push_back(node.name);
    return fogs;
}

std::map<std::string, IslandThings::States> IslandThings::read(const Data& scene) {
    std::vector<Node> nodes = nodesOf(scene);
    std::map<std::string, States> things;
    for (const Node& node : nodes) {
        // A position past the end leaves the node its own states. Of two nodes with the same name
        // the later one with states wins.
        const States& states =
            node.member && *node.member < nodes.size() ? nodes[*node.member].states : node.states;
        if (!states.empty()) things[node.name] = states;
    }
    return things;
}

}
