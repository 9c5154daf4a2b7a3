// Items of which one is selected, each with something that it stands for.
#pragma once

#include "engine/base/Event.h"
#include "engine/ui/Image.h"
#include "ui/view/OnOffObjects.h"

namespace game {

class SelectableData : public Scriptlet {
public:
    OnOffObjects isSelectedObjects;
    Ref<Image> targetImage;
    Value data;
    Event<Ref<SelectableData>> OnValueChanged;

    bool IsSelected() const { return isSelected_; }
    void Select() { change(true); }
    void Deselect() { change(false); }
    void Setup(Value payload, const Ref<Sprite>& sprite = {}); // it is then not selected, and tells so

    static void describe(Describe<SelectableData>&);

private:
    void change(bool isSelected);
    bool isSelected_ = false;
};

class SelectableDataController {
public:
    Event<Ref<SelectableData>> onDataChanged; // another one was selected

    void Add(const Ref<SelectableData>& item);
    void Clear();
    int Size() const { return int(selectables_.size()); }
    Ref<SelectableData> GetSelectable(int index) const; // absent outside
    void Select(int index);
    const Ref<SelectableData>& SelectedImage() const { return selected_; }

private:
    void onChange(const Ref<SelectableData>& item);

    std::vector<Ref<SelectableData>> selectables_;
    Ref<SelectableData> selected_;
};

}
