#include "core/acts/Act.h"
#include "core/util/StringTools.h"
#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/InputField.h"
#include "main/acts/Obstacles.h"
#include "tools/debug/BaseDebugComponent.h"

namespace game {

namespace {

// "tool LobbyFxSwitcher SetNight", "tool CameraControllerDebugController SetZoom 1.5": what only a tool of the panel does. The
// words behind the operation are what is typed into its fields, in their order.
class ToolAct : public Act {
public:
    ToolAct() : Act("tool", "what only one tool of the panel does: LobbyFxSwitcher SetNight") {
        takes("name", name_, [] {
            std::vector<std::string> names;
            for (auto* type : Type::of<BaseDebugComponent>().subtypes())
                if (type->canMake()) names.push_back(type->name());
            return names;
        });
        takes("operation", operation_);
        takes("fields", words_);
    }
    std::string obstacle() const override { return whyGameIsBusy(); }
    void begin() override {
        auto& type = *Type::find(name_);
        if (!type.operation(operation_))
            throw Error(name_ + " can't " + operation_ + ", but " + Text::join(type.operationNames(), ", "));
        Ref<SceneNode> spare;
        Ref<BaseDebugComponent> tool = findOpen(type);
        if (!tool) {
            spare = SceneNode::create(name_);
            spare->setActive(false);
            tool = Ref<Scriptlet>(spare->add(type)).as<BaseDebugComponent>();
        }
        fill(*tool, type, bool(spare));
        guarded([&] { type.call(*tool, operation_); });
        if (spare) destroy(spare);
    }
    static void describe(Describe<ToolAct>&);

private:
    static Ref<BaseDebugComponent> findOpen(const Type& type) { // it may know what it did before
        for (auto& tool : Scenes::findAll<BaseDebugComponent>(Inactive::Include))
            if (&Type::of(*tool) == &type) return tool;
        return {};
    }
    void fill(BaseDebugComponent& tool, const Type& type, bool needsFields) const {
        size_t next = 0;
        for (auto* field : type.fields()) {
            bool isInput = field->type().kind == FieldKind::Reference &&
                           &field->type().type() == &Type::of<InputField>();
            void* place = isInput ? field->place(static_cast<Described*>(&tool)) : nullptr;
            if (!place) continue;
            if (needsFields)
                field->type().refer(place, SceneNode::create("Field", tool.node())->add<InputField>().get());
            auto* input = dynamic_cast<InputField*>(field->type().target(place));
            if (input && next < words_.size()) input->setText(words_[next++]);
        }
    }

    std::string name_, operation_;
    std::vector<std::string> words_;
};

DESCRIBE(ToolAct) { d.base<Act>().creates<Act>(); }

}

}
