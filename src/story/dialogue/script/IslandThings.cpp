#include "story/dialogue/script/IslandThings.h"

namespace game {

namespace {

struct Node {
    std::string name;
    IslandThings::States states;
    std::optional<size_t> member; // of a group, which has the states of its members
};

void readNode(const Data& data, std::vector<Node>& nodes) {
    Node node{data["node"].text(), {}, {}};
    for (auto& [part, fields] : data["parts"].map()) {
        for (const Data& state : fields["stateList"].list()) node.states.push_back(state["name"].text());
        if (auto& members = fields["groupObjects"].list(); !members.empty())
            node.member = size_t(members[0][size_t(0)].whole());
    }
    nodes.push_back(std::move(node));
    for (const Data& child : data["children"].list()) readNode(child, nodes);
}

}

std::map<std::string, IslandThings::States> IslandThings::read(const Data& scene) {
    std::vector<Node> nodes; // counted as references count them
    for (const Data& node : scene["nodes"].list()) readNode(node, nodes);
    std::map<std::string, States> things;
    for (const Node& node : nodes) {
        const States& states =
            node.member && *node.member < nodes.size() ? nodes[*node.member].states : node.states;
        if (!states.empty()) things[node.name] = states;
    }
    return things;
}

}
