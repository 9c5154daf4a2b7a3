// Groups that place the active children of their node in child order, before each drawing.
#pragma once

#include "engine/draw/Align.h"
#include "engine/ui/UiRect.h"

namespace engine {

// Tells a group how to treat its node.
class LayoutElement : public Scriptlet {
public:
    bool ignore = false;
    Vec2 size; // a side of 0: its own
    static void describe(Describe<LayoutElement>&);
};

class LayoutGroup : public Scriptlet {
public:
    std::array<float, 4> padding{}; // left, bottom, right, top
    Vec2 spacing;
    Align align = Align::UpperLeft;
    bool fitSelf = false; // becomes as large as its content

    void arrange();
    static void describe(Describe<LayoutGroup>&);

protected:
    // Lines of children from the top down.
    virtual std::vector<std::vector<Ref<UiRect>>> lines(const std::vector<Ref<UiRect>>& children,
                                                        Vec2 space) const = 0;
    virtual Vec2 sizeOf(const UiRect& child) const;
};

class LayoutRow : public LayoutGroup {
public:
    static void describe(Describe<LayoutRow>&);

protected:
    std::vector<std::vector<Ref<UiRect>>> lines(const std::vector<Ref<UiRect>>& children,
                                                Vec2 space) const override;
};

class LayoutColumn : public LayoutGroup {
public:
    static void describe(Describe<LayoutColumn>&);

protected:
    std::vector<std::vector<Ref<UiRect>>> lines(const std::vector<Ref<UiRect>>& children,
                                                Vec2 space) const override;
};

// As many cells in a line as there is room for.
class LayoutGrid : public LayoutGroup {
public:
    Vec2 cellSize{100, 100};
    static void describe(Describe<LayoutGrid>&);

protected:
    std::vector<std::vector<Ref<UiRect>>> lines(const std::vector<Ref<UiRect>>& children,
                                                Vec2 space) const override;
    Vec2 sizeOf(const UiRect&) const override { return cellSize; }
};

}
