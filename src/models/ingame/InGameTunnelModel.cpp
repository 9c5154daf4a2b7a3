/*
 * Reads and writes a tunnel and tells whether its way holds together. The path comes as two lists,
 * columns and rows, and goes back the same way. isValid rests on getPathMarks, which measures how
 * far each path position lies from the finish.
 */
#include "models/ingame/InGameTunnelModel.h"

namespace game {

namespace {

// The same position or one beside it.
bool isJoined(IntVector2 a, IntVector2 b) {
    // In 64 bits the difference of two ints fits; in 32 it could overflow.
    auto apart = [](int64_t a, int64_t b) { return std::abs(a - b); }; // a damaged level may have any numbers
    return apart(a.x, b.x) + apart(a.y, b.y) <= 1;
}

}

InGameTunnelModel::InGameTunnelModel(const JSONNode& json)
    : startCol(json["startCol"].asInt()), startRow(json["startRow"].asInt()),
      finishCol(json["finishCol"].asInt()), finishRow(json["finishRow"].asInt()),
      forbidFallIntoTunnel(json["forbidFall"].asBool()) {
    JSONNode columns = json["pathCols"], rows = json["pathRows"];
    // The columns set the length: a missing row becomes 0, and surplus rows are dropped.
    for (int i = 0; i < columns.count(); ++i)
        path.push_back({columns[i].asInt(), i < rows.count() ? rows[i].asInt() : 0});
}

JSONClass InGameTunnelModel::toJson() const {
    JSONClass json;
    json["startCol"] = startCol;
    json["startRow"] = startRow;
    json["finishCol"] = finishCol;
    json["finishRow"] = finishRow;
    JSONArray columns, rows;
    for (IntVector2 place : path) {
        columns.add(place.x);
        rows.add(place.y);
    }
    json["pathCols"] = columns;
    json["pathRows"] = rows;
    json["forbidFall"] = forbidFallIntoTunnel;
    return json;
}

// Searches breadth first from the finish, so the first mark a position gets is its shortest. With
// the finish at 3,0 and the path 1,0 and 2,0 the marks are 2 and 1.
std::vector<int> InGameTunnelModel::getPathMarks() const {
    std::vector<int> marks(path.size(), -1);
    std::deque<IntVector2> reached{{finishCol, finishRow}};
    // The two queues move in step: the front distance belongs to the front position.
    for (std::deque<int> distances{0}; !reached.empty(); reached.pop_front(), distances.pop_front())
        for (size_t i = 0; i < path.size(); ++i) {
            if (marks[i] != -1 || !isJoined(reached.front(), path[i])) continue;
            marks[i] = distances.front() + 1;
            reached.push_back(path[i]);
            distances.push_back(marks[i]);
        }
    return marks;
}

bool InGameTunnelModel::isValid() const {
    if (!isInited()) return false;
    IntVector2 start{startCol, startRow};
    auto marks = getPathMarks();
    if (std::ranges::find(marks, -1) != marks.end()) return false;
    // A start on or beside the finish needs no path.
    return isJoined(start, {finishCol, finishRow}) ||
           std::ranges::any_of(path, [&](IntVector2 place) { return isJoined(start, place); });
}

}
