#include "tests/level/adaptive/simulation/PlainRules.h"

namespace game::simulation {

namespace {

template<class Do> void eachCell(Do act) {
    for (int i = 0; i < numRows; ++i)
        for (int j = 0; j < numCols; ++j) act(i, j);
}

template<class Do> void eachNeighbour(int i, int j, Do act) {
    for (int d = 0; d < 4; ++d)
        if (onBoard(i + di[d], j + dj[d])) act(i + di[d], j + dj[d], d);
}

int field(int bits, int mask, int base) { return (bits & mask) >> base; }

constexpr int markedRight = 1, visited = 2, markedDown = 4, marked = 5;
constexpr int damaged = 1;

}

void PlainRules::progress(GameState& board, int condition, int delta) {
    for (size_t k = 0; k < level.winConditions.size(); ++k)
        if (level.winConditions[k] == level.countsAs[condition])
            board.winConditionProgresses[k] +=
                board.progressMultiplier * (float(delta) / level.winConditionDenominator[k]);
}

bool PlainRules::canFall(const GameState& board, int i, int j) {
    return onBoard(i, j) && isCell(i, j) && movableType[board.blockType[i][j]] &&
           !(board.blockDecorator[i][j] & immobileDecorators);
}

// Matches

void PlainRules::blow(GameState& board) {
    board.estimate.reset();
    board.lastBlowPlagueDamaged = false;
    mark = damagedCells = carpeted = uncounted = hitBosses = {};

    auto inRun = [&](int i, int j, int code) {
        return onBoard(i, j) && isCell(i, j) && board.blockType[i][j] == code &&
               !(board.blockDecorator[i][j] & unmatchableDecorators);
    };
    eachCell([&](int i, int j) {
        int code = board.blockType[i][j];
        if (code < 1 || code > 7 || !inRun(i, j, code)) return;
        for (auto [di, dj, bit] : {std::array{0, 1, markedRight}, std::array{1, 0, markedDown}}) {
            if (mark[i][j] & bit) continue;
            int length = 0;
            while (inRun(i + length * di, j + length * dj, code)) ++length;
            for (int k = 0; length >= 3 && k < length; ++k) mark[i + k * di][j + k * dj] |= bit;
        }
    });

    eachCell([&](int i, int j) {
        if (!(mark[i][j] & marked) || mark[i][j] & visited) return;
        std::vector<intVec2> component{{j, i}};
        mark[i][j] |= visited;
        for (size_t k = 0; k < component.size(); ++k)
            eachNeighbour(component[k].r, component[k].c, [&](int ni, int nj, int) {
                if (board.blockType[ni][nj] != board.blockType[i][j] || !(mark[ni][nj] & marked) ||
                    mark[ni][nj] & visited)
                    return;
                mark[ni][nj] |= visited;
                component.push_back({nj, ni});
            });
        resolve(board, component);
    });

    eachCell([&](int i, int j) {
        auto spent = [&](int i, int j, int block) {
            return onBoard(i, j) && board.blockType[i][j] == block && board.movesToAction[i][j] == 0;
        };
        auto clear = [&](int i, int j) {
            if (onBoard(i, j)) board.blockType[i][j] = 0, board.blockDecorator[i][j] = 0;
        };
        if (spent(i, j, 11) && spent(i + 1, j - 1, 11) && spent(i + 1, j, 11) && spent(i, j - 1, 11))
            clear(i, j), clear(i + 1, j - 1), clear(i + 1, j), clear(i, j - 1), progress(board, 140);
        if (spent(i, j, 17))
            clear(i, j), clear(i + 1, j + 1), clear(i + 1, j), clear(i, j + 1), progress(board, 141);
    });
    eachCell([&](int i, int j) {
        int block = board.blockType[i][j];
        bool isFreeAnimal = block >= 60 && block <= 66 && !(board.blockDecorator[i][j] & immobileDecorators);
        if (!isFreeAnimal && block != 99) return;
        progress(board, isFreeAnimal ? block + 31 : 128);
        board.blockType[i][j] = 0, board.blockDecorator[i][j] = 0;
    });
    eachCell([&](int i, int j) {
        int ground = board.cellDecorator[i][j], width = ground >> 4 & 15, height = ground >> 8 & 15;
        bool isFree = ground & bearDecorator;
        for (int bi = i - height + 1; bi <= i; ++bi)
            for (int bj = j; bj < j + width; ++bj)
                if (onBoard(bi, bj) && (board.cellDecorator[bi][bj] & iceCurrentDecorator ||
                                        board.blockDecorator[bi][bj] & immobileDecorators))
                    isFree = false;
        if (!isFree) return;
        board.cellDecorator[i][j] &= ~bearDecorator;
        progress(board, 112);
    });
}

void PlainRules::resolve(GameState& board, const std::vector<intVec2>& component) {
    queue.clear();
    int r0 = 8, r1 = 0, c0 = 11, c1 = 0;
    for (auto [c, r] : component)
        r0 = std::min(r0, r), r1 = std::max(r1, r), c0 = std::min(c0, c), c1 = std::max(c1, c);

    auto isVisited = [&](int i, int j) { return onBoard(i, j) && mark[i][j] & visited; };
    int h = 0, v = 0;
    if (r1 - r0 + 1 > 3 || c1 - c0 + 1 > 3 || (r1 - r0 == 2 && c1 - c0 == 2))
        eachCell([&](int i, int j) {
            int right = 0, up = 0;
            while (isVisited(i, j + right)) ++right;
            while (isVisited(i + up, j)) ++up;
            h = std::max(h, right), v = std::max(v, up);
        });

    // Where the player moved, else where a block landed last, else the first.
    intVec2 bonusCell{-1, -1};
    int best = -1;
    for (int i = r0; i <= r1; ++i)
        for (int j = c0; j <= c1; ++j) {
            if (!isVisited(i, j)) continue;
            bool isMoved =
                (i == board.moveI1 && j == board.moveJ1) || (i == board.moveI2 && j == board.moveJ2);
            int rank = isMoved ? 100 : board.landed.has(i * numCols + j) ? 1 + i : 0;
            if (rank > best || isMoved) best = rank, bonusCell = {j, i};
        }
    // Up to which lines reach from a cell
    auto reach = [&](int i, int j, int di, int dj) {
        int length = 0;
        while (isVisited(i + (length + 1) * di, j + (length + 1) * dj)) ++length;
        return length;
    };
    int max = std::max(h, v), bonus = 0;
    if (!bombBonuses) {
        bonus = max >= 5 ? 8 : 0;
    } else {
        bonus = max >= 7 ? 80 : max >= 6 ? 79 : max >= 5 || (h >= 3 && v >= 3) ? 78 : max >= 4 ? 77 : 0;
        eachCell([&](int i, int j) {
            if (!isVisited(i, j)) return;
            int left = reach(i, j, 0, -1), right = reach(i, j, 0, 1), low = reach(i, j, -1, 0),
                high = reach(i, j, 1, 0);
            for (auto [one, other, stem] : {std::array{left, right, std::max(low, high)},
                                            std::array{low, high, std::max(left, right)}}) {
                bool isMiddleOfFive = one >= 2 && other >= 2 && stem >= 2;
                bool isCornerOfFours = std::max(one, other) >= 3 && stem >= 3;
                bool isInsideFour = one >= 1 && other >= 1 && one + other >= 3 && stem >= 2;
                bonus = std::max(bonus, isMiddleOfFive || isCornerOfFours ? 80 : isInsideFour ? 79 : 0);
            }
        });
    }

    int color = board.blockType[component[0].r][component[0].c];
    bool spreads =
        std::ranges::any_of(component, [&](intVec2 at) { return spreadsCarpet(board, at.r, at.c); });
    std::vector<intVec2> cells = component;
    std::ranges::sort(cells, {}, [](intVec2 at) { return std::pair(at.r, at.c); });
    bool isDirty = std::ranges::any_of(
        component, [&](intVec2 at) { return board.blockDecorator[at.r][at.c] & dirtyDecorator; });
    for (auto [c, r] : cells) {
        mark[r][c] = 0;
        push(r, c, spreads);
        if (isDirty) uncounted[r][c] = 1;
    }
    for (auto [c, r] : cells) pushNeighbours(board, r, c, color);
    workOffQueue(board);

    if (bonus)
        board.blockType[bonusCell.r][bonusCell.c] = bonus, board.blockDecorator[bonusCell.r][bonusCell.c] = 0;
}

// Hits

void PlainRules::push(int i, int j, bool withCarpet) {
    if (!onBoard(i, j) || damagedCells[i][j]) return;
    damagedCells[i][j] = damaged;
    carpeted[i][j] = withCarpet;
    queue.push_back({j, i});
}

void PlainRules::pushNeighbours(GameState& board, int i, int j, int color) {
    if (board.blockDecorator[i][j] & (chainDecorator | iceBlockDecorator | ivyDecorator)) return;
    eachNeighbour(i, j, [&](int ni, int nj, int) {
        if (damagedCells[ni][nj]) return;
        uint8_t& block = board.blockType[ni][nj];
        const std::map<int, int> lanterns{{1, 114}, {2, 111}, {3, 115}, {4, 113},
                                          {5, 112}, {6, 116}, {7, 117}};
        auto lantern = lanterns.find(color);
        if (neighbourDamagableType[block] || board.blockDecorator[ni][nj] & neighbourDamagableDecorators ||
            (color >= 1 && color <= 7 && (block == color + 69 || block == lantern->second)) ||
            (block == 123 && board.movesToAction[ni][nj] == 1))
            push(ni, nj);
        else if (block == 110 && lantern != lanterns.end())
            block = lantern->second, damagedCells[ni][nj] = damaged;
    });
}

bool PlainRules::isCarpetBlocked(const GameState& board, int i, int j) {
    int block = board.blockType[i][j], d = board.blockDecorator[i][j];
    return (block && !movableType[block]) || (block == 118 && board.movesToAction[i][j] > 1) ||
           d & (boxDecorator | plagueDecorator | earthDecorator) || field(d, chainDecorator, 6) > 1 ||
           field(d, iceBlockDecorator, 27) > 1 || (d & chainDecorator && d & iceBlockDecorator);
}

bool PlainRules::spreadsCarpet(const GameState& board, int i, int j) {
    return level.haveCarpetCondition && board.cellDecorator[i][j] & carpetDecorator &&
           !isCarpetBlocked(board, i, j);
}

void PlainRules::pushTarget(const GameState& board, bool spreads) {
    std::vector<intVec2> targets;
    eachCell([&](int ti, int tj) {
        if (!damagedCells[ti][tj] && isTarget(board, ti, tj)) targets.push_back({tj, ti});
    });
    if (targets.empty()) return;
    auto [c, r] = targets[random.range(0, int(targets.size()))];
    push(r, c, spreads);
}

void PlainRules::workOffQueue(GameState& board) {
    for (size_t k = 0; k < queue.size(); ++k) {
        auto [j, i] = queue[k];
        int released = damage(board, i, j);
        bool spreads = released & 3 || spreadsCarpet(board, i, j);
        for (int line = 0; released & 3 && line < numCols; ++line) push(i, line, spreads);
        for (int line = 0; released & 3 && line < numRows; ++line) push(line, j, spreads);
        auto diamond = [&, i = i, j = j](int v1, int v2) {
            for (int ni = i - v1; ni <= i + v1; ++ni)
                for (int nj = j - v1; nj <= j + v1; ++nj)
                    if (std::abs(ni - i) + std::abs(nj - j) <= v2) push(ni, nj, spreads);
        };
        if (released & 8)
            for (int ni = i - 1; ni <= i + 1; ++ni)
                for (int nj = j - 1; nj <= j + 1; ++nj) push(ni, nj, spreads);
        if (released & 16) pushTarget(board, spreads);
        if (released & 4) {
            std::array<int, 8> count{};
            auto counts = [&](int ci, int cj) {
                return !(board.blockDecorator[ci][cj] & unmatchableDecorators);
            };
            eachCell([&](int ci, int cj) {
                if (board.blockType[ci][cj] <= 7 && counts(ci, cj)) ++count[board.blockType[ci][cj]];
            });
            int color = 0;
            for (int c = 1; c <= 7; ++c)
                if (count[c] && (!color || count[c] < count[color])) color = c;
            eachCell([&](int ci, int cj) {
                if (color && board.blockType[ci][cj] == color && counts(ci, cj)) push(ci, cj, spreads);
            });
        }
        if (released & 32) diamond(1, 1);
        if (released & 64) diamond(2, 3);
        if (released & 128) diamond(3, 4);
        if (released & 256) diamond(4, 5);
    }
}

int PlainRules::damage(GameState& board, int i, int j) {
    uint8_t &block = board.blockType[i][j], &left = board.movesToAction[i][j];
    int& d = board.blockDecorator[i][j];
    board.lastMoveBonus += 10 * (block == 8    ? weights.multicolorAdd
                                 : block == 77 ? weights.b1Add
                                 : block == 78 ? weights.b2Add
                                 : block == 79 ? weights.b3Add
                                 : block == 80 ? weights.b4Add
                                               : 0);
    int markKind = field(d, markDecorator, 14);
    if (carpeted[i][j] && isCell(i, j) && !(board.cellDecorator[i][j] & carpetDecorator) &&
        !isCarpetBlocked(board, i, j))
        board.cellDecorator[i][j] |= carpetDecorator, progress(board, 127);
    if (int n = field(d, boxDecorator, 3)) return progress(board, 79 + n), d -= 8, 0;
    if (d & plagueDecorator) return progress(board, 131), d -= 512, board.lastBlowPlagueDamaged = true, 0;
    if (int n = field(d, iceBlockDecorator, 27))
        return n == 1 ? progress(board, 130) : void(), d -= 1 << 27, 0;
    if (d & seahorseDecorator) return d -= 2048, 0;
    if (d & dirtyDecorator && !uncounted[i][j]) return d -= dirtyDecorator, 0;
    if (d & webDecorator) return d -= 8192, 0;
    if (d & earthDecorator) {
        if (--left) return 0;
        d -= earthDecorator;
    } else {
        if (int n = field(d, chainDecorator, 6)) return progress(board, 106 + n), d -= 64, 0;
        if (int n = field(d, ivyDecorator, 0)) return d -= 1, n == 1 ? progress(board, 135) : void(), 0;
    }

    auto destroy = [&] { block = 0, d = 0; };
    auto hitGround = [&] {
        uint16_t& ground = board.cellDecorator[i][j];
        if (ground & 3 && !(--ground & 3)) progress(board, 7 + (ground >> 2 & 3)), board.currentScore += 1000;
    };
    auto isSpent = [&] { return left && --left == 0; };

    if (!block) hitGround();
    if (block >= 1 && block <= 8) {
        if (block == 8 && bombBonuses) return 0;
        int released = 0;
        if (markKind) progress(board, 59 + markKind), board.currentScore += 1000;
        if (block < 8 && d & bombDecorator)
            progress(board, block + 69);
        else if (block < 8 && !(d & secondLevelDecorators) && !uncounted[i][j])
            progress(board, block), board.currentScore += 100;
        if (block == 8) board.currentScore += 300, released |= 4;
        if (d & bomb2Decorator) board.currentScore += 300, released |= 8;
        if (d & helperDecorator) board.currentScore += 300, released |= 16;
        destroy(), left = 0;
        hitGround();
        return released;
    }
    if (block == 11 && left) --left;
    if (block == 16 || block == 17) {
        int mi = i, mj = j;
        for (auto [di, dj] : {std::pair{-1, -1}, {-1, 0}, {0, -1}})
            if (block == 16 && onBoard(i + di, j + dj) && board.blockType[i + di][j + dj] == 17)
                mi = i + di, mj = j + dj;
        if (hitBosses[mi][mj]) return 0;
        --board.movesToAction[mi][mj];
        hitBosses[mi][mj] = damagedCells[mi][mj] = damaged;
        for (auto [di, dj] : {std::pair{1, 1}, {1, 0}, {0, 1}})
            if (onBoard(mi + di, mj + dj))
                --board.movesToAction[mi + di][mj + dj], damagedCells[mi + di][mj + dj] = damaged;
    }
    const std::map<int, int> goals{{51, 90}, {52, 86}, {101, 132}, {102, 138}, {123, 139}};
    if (auto goal = goals.find(block); goal != goals.end() && isSpent()) {
        progress(board, goal->second);
        block = 0;
        if (goal->first != 101) d = 0;
        return 0;
    }
    if (block >= 70 && block <= 76 && isSpent()) progress(board, block + 30), destroy();
    if (block >= 77 && block <= 80) {
        int released = 32 << (block - 77);
        progress(board, block + 37), destroy(), hitGround();
        return released;
    }
    if (block == 82) {
        block = 0, progress(board, 80);
    } else if (block >= 83 && block <= 86) {
        --block;
    }
    if (block == 87) {
        progress(board, 113);
        if (isSpent()) destroy();
    }
    if (block == 90) progress(board, 118), destroy();
    if ((block == 98 || block == 125) && isSpent()) block = 0;
    if (block == 100) progress(board, 129);
    if (block >= 103 && block <= 109) destroy(), progress(board, 133);
    if (block >= 111 && block <= 117) destroy(), progress(board, 134);
    if (block == 118 && isSpent()) {
        destroy();
        if (!(board.cellDecorator[i][j] & carpetDecorator) && isCell(i, j))
            board.cellDecorator[i][j] |= carpetDecorator, progress(board, 127);
        return 3;
    }
    return 0;
}

bool PlainRules::isTarget(const GameState& board, int i, int j) {
    int block = board.blockType[i][j], d = board.blockDecorator[i][j], ground = board.cellDecorator[i][j];
    for (int code : level.winConditions) {
        auto in = [&](int first, int last) { return code >= first && code <= last; };
        if (in(1, 7) && (block == code || (code == 4 && block == 89) || (code == 7 && block == 88) ||
                         !(d & secondLevelDecorators)))
            return true;
        if (in(8, 10) && (ground >> 2 & 3) == code - 7) return true;
        if (in(20, 50) && block == code) return true;
        if (in(60, 64) && field(d, markDecorator, 14) == code - 59) return true;
        if (in(70, 75) && block == code - 69 && d & bombDecorator) return true;
        if (in(80, 84) && (field(d, boxDecorator, 3) == code - 79 || block == code + 2)) return true;
        if (in(91, 97) && block == code - 31) return true;
        if (in(100, 106) && block == code - 30) return true;
        if (in(107, 111) && field(d, chainDecorator, 6) == code - 106) return true;
        if (code == 86) return block == 52;
        if (code == 90) return block == 51;
        if (code == 112) return false;
        if (code == 113) return block == 87;
        if (in(114, 117)) return block == code - 37;
        if (code == 118) return block == 90;
        if (in(119, 125)) return block == code - 28;
        if (code == 126) return block == 8;
        if (code == 127) {
            bool isNear = false;
            eachNeighbour(i, j, [&](int ni, int nj, int) {
                isNear |= (board.cellDecorator[ni][nj] & carpetDecorator) != 0;
            });
            return isCell(i, j) && !(ground & carpetDecorator) && isNear;
        }
        if (code == 128) return block == 99;
        if (code == 129) return block == 100;
        if (code == 130) return d & iceBlockDecorator;
        if (code == 131) return d & plagueDecorator;
        if (code == 132) return block == 101;
        if (code == 133) return block >= 103 && block <= 109;
        if (code == 134) return block >= 110 && block <= 117;
        if (code == 135) return d & ivyDecorator;
        if (code == 136) return block == 124;
        if (code == 137) return block == 125;
        if (code == 138) return block == 102;
        if (code == 139) return block == 123;
        if (code == 140) return block == 11;
        if (code == 141) return block == 16 || block == 17;
    }
    return false;
}

// Gravity

bool PlainRules::hasWall(intVec2 at, intVec2 step) {
    for (int d = 0; d < 4; ++d)
        if (dj[d] == step.c && di[d] == step.r) return level.cellBlockedDirections[at.r][at.c] >> d & 1;
    return false;
}

std::optional<intVec2> PlainRules::above(intVec2 at) {
    int d = level.gravityFallDirections[at.r][at.c];
    if (d < 0 || hasWall(at, gravityToFallDir[d])) return {};
    do at = at + gravityToFallDir[d];
    while (flyThroughHoles && onBoard(at.r, at.c) && !isCell(at.r, at.c) &&
           level.gravityFallDirections[at.r][at.c] >= 0);
    if (!onBoard(at.r, at.c) || !isCell(at.r, at.c)) return {};
    for (auto& [from, to] : level.teleports)
        if (from == at) return {};
    return at;
}

std::optional<intVec2> PlainRules::feeder(intVec2 at) {
    for (auto& [from, to] : level.teleports)
        if (to == at) return from;
    return above(at);
}

// Of several cells that it feeds, the one in its own direction.
std::optional<intVec2> PlainRules::below(intVec2 at) {
    std::optional<intVec2> found;
    intVec2 ahead = at + gravityToFallDir[level.gravityDirections[at.r][at.c]];
    for (int i = 0; i < numRows; ++i)
        for (int j = 0; j < numCols; ++j)
            if (isCell(i, j) && feeder({j, i}) == at && (!found || ahead == intVec2{j, i})) found = {j, i};
    return found;
}

bool PlainRules::canSlide(intVec2 from, intVec2 to) {
    if (!onBoard(from.r, from.c) || !isCell(from.r, from.c)) return false;
    auto* ways = &gravityToDiagonalFallDir[2 * level.gravityDirections[from.r][from.c]];
    if (!(from + ways[0] == to) && !(from + ways[1] == to)) return false;
    intVec2 aside{to.c - from.c, 0}, along{0, to.r - from.r};
    bool isFirstOpen = !hasWall(from, aside) && !hasWall(to, {0, -along.r});
    bool isSecondOpen = !hasWall(from, along) && !hasWall(to, {-aside.c, 0});
    return isFirstOpen || isSecondOpen;
}

std::optional<intVec2> PlainRules::fallsInto(const GameState& board, intVec2 at) {
    intVec2 last = at;
    auto source = feeder(at);
    for (int steps = 0; source && !board.blockType[source->r][source->c] && steps < numCells; ++steps)
        last = *source, source = feeder(last);
    if (source && canFall(board, source->r, source->c)) return last == at ? source : std::nullopt;
    if (!source && level.generators.has(last.r * numCols + last.c)) return {};

    std::vector<intVec2> beside;
    int d = level.gravityFallDirections[at.r][at.c];
    for (int k : {0, 1})
        if (intVec2 from = at + gravityToDiagonalFallDir[2 * d + k]; canSlide(from, at))
            beside.push_back(from);
    if (board.isLeftNext) std::ranges::reverse(beside);
    bool isExit = std::ranges::any_of(level.teleports, [&](auto& one) { return one.second == at; });
    if (isExit && above(at)) beside.insert(beside.begin(), *above(at));
    for (intVec2 from : beside) {
        if (!canFall(board, from.r, from.c)) continue;
        auto next = below(from);
        if (next && !(*next == at) && !board.blockType[next->r][next->c]) return {};
        return from;
    }
    return {};
}

// A frame is a sixtieth of a second. In each, blocks that can fall begin to, and those that fall go on.
void PlainRules::collapse(GameState& board) {
    board.estimate.reset();
    board.landed = {};
    // The n-th cells of all chains come before those after them.
    std::vector<intVec2> order, ends = level.startPositions;
    for (int n = 0; n < numCells; ++n)
        for (auto& [c, r] : ends) {
            int d = onBoard(r, c) ? level.gravityFallDirections[r][c] : -1;
            if (d < 0) continue;
            if (isCell(r, c) && !std::ranges::count(order, intVec2{c, r})) order.push_back({c, r});
            c += gravityToFallDir[d].c, r += gravityToFallDir[d].r;
        }
    struct Falling {
        intVec2 at;
        float left, speed; // cells, and cells a frame
        bool hasLanded = false;
    };
    std::vector<Falling> falling;
    Counts freeFor{};
    for (int cell = 0; cell < numCells; ++cell) freeFor.cells[cell] = board.blockType.cells[cell] ? -1 : 2;
    auto isFalling = [&](intVec2 at) { return std::ranges::count(falling, at, &Falling::at) > 0; };
    auto step = [&](intVec2 from, intVec2 to) {
        board.swapElements(from.r, from.c, to.r, to.c);
        board.blockDecorator[from.r][from.c] = board.movesToAction[from.r][from.c] = 0;
        board.landed.remove(from.r * numCols + from.c);
        board.landed.add(to.r * numCols + to.c);
        return std::hypot(float(from.r - to.r), float(from.c - to.c));
    };
    bool isOver = false;
    for (int frame = 2; frame < 1000 && !isOver; ++frame) {
        isOver = falling.empty();
        for (intVec2 at : order) {
            int& frames = freeFor[at.r][at.c];
            frames = board.blockType[at.r][at.c] ? -1 : frames + 1;
            if (frames < 0) continue;
            auto from = fallsInto(board, at);
            isOver &= !from;
            if (!from || isFalling(*from) || frames < 2) continue;
            if (from->c != at.c && from->r != at.r) board.isLeftNext = !board.isLeftNext;
            falling.push_back({at, step(*from, at), 3 / 60.f});
        }
        for (auto& block : falling) {
            block.speed = std::min(block.speed + 32 / 3600.f, 15 / 60.f);
            block.left -= block.speed;
            if (block.left > 0) continue;
            auto next = below(block.at);
            block.hasLanded = !next || board.blockType[next->r][next->c];
            if (!block.hasLanded) {
                block.left += step(block.at, *next);
                block.at = *next;
                continue;
            }
            auto [c, r] = block.at;
            bool isExit = !level.exits || level.exits.has(r * numCols + c);
            for (int below = r - 1; below >= 0 && !level.exits; --below) isExit &= !isCell(below, c);
            if (isExit) leave(board, r, c);
        }
        std::erase_if(falling, [](const Falling& one) { return one.hasLanded; });
    }
}

void PlainRules::leave(GameState& board, int i, int j) {
    int block = board.blockType[i][j];
    if (block < 20 || block > 50) return;
    progress(board, block);
    board.currentScore += 5000;
    board.blockType[i][j] = 0, board.blockDecorator[i][j] = 0;
}

// Moves

bool PlainRules::matches(const GameState& board, int i, int j, bool mark) {
    int code = board.blockType[i][j];
    auto run = [&](int di, int dj) {
        int n = 1;
        while (onBoard(i + n * di, j + n * dj) && board.blockType[i + n * di][j + n * dj] == code &&
               !(board.blockDecorator[i + n * di][j + n * dj] & unmatchableDecorators))
            ++n;
        return n - 1;
    };
    int below = run(-1, 0), above = run(1, 0), left = run(0, -1), right = run(0, 1);
    bool isColumn = below + above + 1 >= 3, isRow = left + right + 1 >= 3;
    if (!mark || (!isColumn && !isRow)) return isColumn || isRow;
    if (!isColumn) below = above = 0;
    if (!isRow) left = right = 0;
    for (int k = i - below; k <= i + above; ++k) ++possibleBlocks[k][j], ++possibleCells[k][j];
    for (int k = j - left; k <= j + right; ++k) ++possibleCells[i][k];
    return true;
}

void PlainRules::markPossibleMatches(GameState& board) {
    possibleBlocks = possibleCells = {};
    eachCell([&](int i, int j) {
        eachNeighbour(i, j, [&](int ni, int nj, int) {
            if (!canFall(board, i, j) || !canFall(board, ni, nj)) return;
            board.swapElements(i, j, ni, nj);
            auto tryCell = [&](int i, int j, int fromI, int fromJ) {
                int before = possibleBlocks[i][j];
                matches(board, i, j, true);
                possibleBlocks[fromI][fromJ] += possibleBlocks[i][j] - before;
                possibleBlocks[i][j] = before;
            };
            tryCell(i, j, ni, nj);
            tryCell(ni, nj, i, j);
            board.swapElements(i, j, ni, nj);
        });
    });
}

bool PlainRules::haveMoves(GameState board) {
    bool found = false;
    auto isValid = [&](int i, int j) {
        return isCell(i, j) && matchableType[board.blockType[i][j]] &&
               !(board.blockDecorator[i][j] & 964705016);
    };
    eachCell([&](int i, int j) {
        eachNeighbour(i, j, [&](int ni, int nj, int) {
            if (!isValid(i, j) || !isValid(ni, nj)) return;
            found |= isSpecial(board.blockType[i][j]) || isSpecial(board.blockType[ni][nj]);
            board.swapElements(i, j, ni, nj);
            found |= matches(board, ni, nj, false);
            board.swapElements(i, j, ni, nj);
        });
    });
    return found;
}

std::vector<GameState> PlainRules::generatePlayerMoves(GameState board, bool withBonus) {
    std::vector<GameState> moves;
    auto finish = [&](GameState& next, const CellTable<float>& bonus) {
        eachCell([&](int i, int j) {
            if (withBonus && damagedCells[i][j]) next.lastMoveBonus += bonus[i][j];
        });
        for (int j = 0; j < numCols; ++j) {
            int i = 0;
            while (i < numRows && !isCell(i, j)) ++i;
            if (i < numRows && !(next.blockDecorator[i][j] & immobileDecorators)) leave(next, i, j);
        }
        moves.push_back(next);
    };
    for (bool combos : {true, false})
        eachCell([&](int i, int j) {
            eachNeighbour(i, j, [&](int ni, int nj, int d) {
                auto isValid = [&](int i, int j) {
                    int block = board.blockType[i][j];
                    return isCell(i, j) && (combos ? matchableType[block] : movableType[block]) &&
                           !(board.blockDecorator[i][j] & 964705016);
                };
                if (!isValid(i, j) || !isValid(ni, nj) || level.cellBlockedDirections[i][j] >> d & 1) return;
                GameState next = board.clone();
                next.storeLastMove(i, j, ni, nj);
                if (combos) {
                    if (!isSpecial(board.blockType[i][j]) && !isSpecial(board.blockType[ni][nj])) return;
                    auto bonus = bonusForDamage(next);
                    combo(next, i, j, ni, nj);
                    finish(next, bonus);
                } else {
                    next.swapElements(i, j, ni, nj);
                    if (!matches(next, ni, nj, false)) return;
                    auto bonus = bonusForDamage(next);
                    blow(next);
                    finish(next, bonus);
                }
            });
        });
    return moves;
}

CellTable<float> PlainRules::bonusForDamage(const GameState& board) {
    CellTable<float> bonus;
    auto addTarget = [&](int i, int j) {
        for (int d = 0; d < 4; ++d) {
            float value = weights.damageCellBonusStart[d];
            for (int ri = i, rj = j; onBoard(ri, rj) && value >= 0; ri += di[d], rj += dj[d]) {
                bonus[ri][rj] += value;
                value += weights.damageCellBonusDelta[d];
            }
        }
        bonus[i][j] += weights.targetDamageBonus;
    };
    eachCell([&](int i, int j) {
        if (isTarget(board, i, j)) addTarget(i, j);
        if (board.blockDecorator[i][j] & bombDecorator) bonus[i][j] += weights.bombPenalty;
    });
    eachCell([&](int i, int j) {
        int ground = board.cellDecorator[i][j], width = ground >> 4 & 15, height = ground >> 8 & 15;
        for (int bi = i - height + 1; bi <= i; ++bi)
            for (int bj = j; bj < j + width; ++bj) {
                if (!onBoard(bi, bj)) continue;
                bool isHeld = board.cellDecorator[bi][bj] & iceCurrentDecorator ||
                              board.blockDecorator[bi][bj] & immobileDecorators ||
                              !movableType[board.blockType[bi][bj]];
                if (isHeld) bonus[bi][bj] += weights.bearDamageBonus, addTarget(bi, bj);
            }
    });
    return bonus;
}

void PlainRules::combo(GameState& board, int i, int j, int ni, int nj) {
    queue.clear();
    damagedCells = carpeted = uncounted = hitBosses = {};
    board.swapElements(i, j, ni, nj);
    int a = board.blockType[i][j], b = board.blockType[ni][nj];
    auto isFree = [&](int i, int j) {
        return isCell(i, j) && !(board.blockDecorator[i][j] & unmatchableDecorators);
    };
    if (a == 8 && b == 8) {
        bool spreads = false;
        eachCell([&](int ci, int cj) { spreads |= isFree(ci, cj) && spreadsCarpet(board, ci, cj); });
        eachCell([&](int ci, int cj) {
            if (isFree(ci, cj)) push(ci, cj, spreads);
        });
    } else if (a == 8 || b == 8) {
        auto isHit = [&](int ci, int cj) {
            return isFree(ci, cj) && board.blockType[ci][cj] == (a == 8 ? b : a);
        };
        bool spreads = false;
        eachCell([&](int ci, int cj) { spreads |= isHit(ci, cj) && spreadsCarpet(board, ci, cj); });
        eachCell([&](int ci, int cj) {
            if (isHit(ci, cj)) push(ci, cj, spreads);
        });
        eachCell([&](int ci, int cj) {
            if (bombBonuses && isHit(ci, cj)) pushNeighbours(board, ci, cj, 0);
        });
    } else if ((a >= 77 && a <= 80) || (b >= 77 && b <= 80)) {
        blow(board);
        auto matched = damagedCells;
        queue.clear(), damagedCells = uncounted = {}; // but no boss takes a second hit
        a = board.blockType[i][j], b = board.blockType[ni][nj];
        bool isBombA = a >= 77 && a <= 80, isBombB = b >= 77 && b <= 80;
        if (isBombA && isBombB) {
            board.blockType[i][j] = board.blockType[ni][nj] = 0;
            bool spreads = spreadsCarpet(board, ni, nj);
            int radius = a == 77 || b == 77 ? 1 : a == 80 && b == 80 ? 100 : a + b - 152;
            for (int ci = ni - radius; ci <= ni + radius; ++ci)
                for (int cj = nj - radius; cj <= nj + radius; ++cj)
                    if (radius == 100 || std::abs(ci - ni) + std::abs(cj - nj) <= radius + 1)
                        push(ci, cj, spreads);
            for (int rockets = radius > 1 ? 0 : a == b ? 3 : 1; rockets > 0; --rockets)
                pushTarget(board, spreads);
        } else if (isBombA) {
            push(i, j);
        } else if (isBombB) {
            push(ni, nj);
        }
        workOffQueue(board);
        eachCell([&](int ci, int cj) { damagedCells[ci][cj] |= matched[ci][cj]; });
        return;
    }
    push(i, j);
    push(ni, nj);
    if (a == 8 || b == 8) {
        int k = 1;
        while (k < 8 && std::ranges::count(level.winConditions, k)) ++k;
        for (int block : {a, b})
            board.lastMoveBonus += 10 * (block == 8    ? weights.multicolorAdd
                                         : block == 77 ? weights.b1Add
                                         : block == 78 ? weights.b2Add
                                         : block == 79 ? weights.b3Add
                                         : block == 80 ? weights.b4Add
                                                       : 0);
        board.blockType[i][j] = board.blockType[ni][nj] = k;
    }
    workOffQueue(board);
}

// Estimates

float PlainRules::getTotalEstimate(GameState board) {
    markPossibleMatches(board);
    float sum = 0;
    for (size_t k = 0; k < level.winConditions.size(); ++k) {
        int code = level.winConditions[k];
        auto in = [&](int first, int last) { return code >= first && code <= last; };
        float worth = 0, gain = 0;
        eachCell([&](int i, int j) {
            int block = board.blockType[i][j], d = board.blockDecorator[i][j], t = board.movesToAction[i][j];
            if (isCell(i, j)) {
                if (d & plagueDecorator) worth -= weights.plaguePenalty;
                worth -= weights.boxPenalty * field(d, boxDecorator, 3);
                if (d & bombDecorator && t <= 10) worth -= weights.bombPenalty * (10 - t);
                if (!(d & unmatchableDecorators)) {
                    if (block >= 1 && block <= 7 && d & secondLevelDecorators) worth += weights.waveAdd;
                    if (block == 8) worth += weights.multicolorAdd;
                    if (block == 77) worth += weights.b1Add;
                    if (block == 78) worth += weights.b2Add;
                    if (block == 79) worth += weights.b3Add;
                    if (block == 80) worth += weights.b4Add;
                }
            }
            if (in(1, 7) && block == code)
                gain += possibleBlocks[i][j] >= 1 ? weights.colorConditionPossibleMatch
                                                  : weights.colorConditionNoMatch;
            if (in(60, 64) && field(d, markDecorator, 14) == code - 59)
                gain += possibleBlocks[i][j] >= 1 ? weights.markConditionPossibleMatch
                                                  : weights.markConditionNoMatch;
            int level = board.cellDecorator[i][j] >> 2 & 3;
            if (in(8, 10) && level == code - 7) {
                if (possibleCells[i][j] > 0) gain += weights.iceConditionMatch / level;
                if (block == 11 || block == 16 || block == 17)
                    gain += weights.iceConditionBoss * t;
                else if (!movableType[block])
                    gain += weights.iceConditionUnmovable;
            }
        });
        if (in(20, 50)) gain = duckEstimate(board, code);
        float estimate =
            in(1, 10) || in(20, 50) || in(60, 64) ? worth + gain / level.winConditionDenominator[k] : 0;
        float x = board.winConditionProgresses[k] + estimate * board.progressMultiplier -
                  (board.winConditionMinTargteProgress[k] + board.winConditionMaxTargteProgress[k]) / 2;
        x = std::max(x, -1.f);
        sum += x * x;
    }
    return std::sqrt(sum);
}

float PlainRules::duckEstimate(const GameState& board, int duck) {
    float sum = 0;
    for (int i = 0; i < numRows; ++i)
        for (int j = 0; j < numCols; ++j) {
            int g = level.gravityDirections[i][j];
            if (board.blockType[i][j] != duck || g < 0 || g > 3) continue;
            int total = 0;
            intVec2 at = intVec2{j, i} + gravityToFallDir[g];
            for (int steps = 0; steps < 108 && onBoard(at.r, at.c); ++steps) {
                int block = board.blockType[at.r][at.c];
                if (!isCell(at.r, at.c) || block == duck) break;
                total += board.blockDecorator[at.r][at.c] & immobileDecorators ? 20
                         : block == 9                                          ? 100
                         : block == 11                   ? 10 * board.movesToAction[at.r][at.c]
                         : possibleCells[at.r][at.c] < 1 ? 20
                                                         : 5;
                g = level.gravityDirections[at.r][at.c];
                if (g < 0 || g > 3) break;
                at = at + gravityToFallDir[g];
            }
            if (weights.duckSumDenominator >= total)
                sum += weights.duckSumBase - total / weights.duckSumDenominator;
        }
    return sum;
}

}
