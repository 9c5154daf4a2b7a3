#include "models/ingame/InGameTunnelModel.h"

namespace game {

namespace {

// The same position or one beside it.
bool isJoined(IntVector2 a, IntVector2 b) { return std::abs(a.x - b.x) + std::abs(a.y - b.y) <= 1; }

}

InGameTunnelModel::InGameTunnelModel(const JSONNode& json)
    : StartCol(json["startCol"].AsInt()), StartRow(json["startRow"].AsInt()),
      FinishCol(json["finishCol"].AsInt()), FinishRow(json["finishRow"].AsInt()),
      ForbidFallIntoTunnel(json["forbidFall"].AsBool()) {
    JSONNode columns = json["pathCols"], rows = json["pathRows"];
    for (int i = 0; i < columns.Count(); ++i)
        Path.push_back({columns[i].AsInt(), i < rows.Count() ? rows[i].AsInt() : 0});
}

JSONClass InGameTunnelModel::ToJson() const {
    JSONClass json;
    json["startCol"] = StartCol;
    json["startRow"] = StartRow;
    json["finishCol"] = FinishCol;
    json["finishRow"] = FinishRow;
    JSONArray columns, rows;
    for (IntVector2 place : Path) {
        columns.Add(place.x);
        rows.Add(place.y);
    }
    json["pathCols"] = columns;
    json["pathRows"] = rows;
    json["forbidFall"] = ForbidFallIntoTunnel;
    return json;
}

std::vector<int> InGameTunnelModel::GetPathMarks() const {
    std::vector<int> marks(Path.size(), -1);
    std::deque<IntVector2> reached{{FinishCol, FinishRow}};
    for (std::deque<int> distances{0}; !reached.empty(); reached.pop_front(), distances.pop_front())
        for (size_t i = 0; i < Path.size(); ++i) {
            if (marks[i] != -1 || !isJoined(reached.front(), Path[i])) continue;
            marks[i] = distances.front() + 1;
            reached.push_back(Path[i]);
            distances.push_back(marks[i]);
        }
    return marks;
}

bool InGameTunnelModel::IsValid() const {
    if (!IsInited()) return false;
    IntVector2 start{StartCol, StartRow};
    auto marks = GetPathMarks();
    if (std::ranges::find(marks, -1) != marks.end()) return false;
    return isJoined(start, {FinishCol, FinishRow}) ||
           std::ranges::any_of(Path, [&](IntVector2 place) { return isJoined(start, place); });
}

}
