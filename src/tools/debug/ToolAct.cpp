#include "core/acts/Act.h"
#include "core/util/StringTools.h"
#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/scene/Scenes.h"
#include "tools/debug/Obstacles.h"
#include "tools/debug/ToolWords.h"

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
        Ref<BaseDebugComponent> tool = findOpen(type);
        if (!tool) tool = makeAlone(type);
        ToolWords::put(*tool, words_);
        guarded([&] { type.call(*tool, operation_); });
    }
    static void describe(Describe<ToolAct>&);

private:
    static Ref<BaseDebugComponent> findOpen(const Type& type) { // it may know what it did before
        for (auto& tool : Scenes::findAll<BaseDebugComponent>(Inactive::Include))
            if (&Type::of(*tool) == &type) return tool;
        return {};
    }
    // It stays as long as the scene: the next call may take back what this one does. Only one that needs nothing else can be
    // at work meanwhile.
    Ref<BaseDebugComponent> makeAlone(const Type& type) const {
        auto needs = [](const Field* field) { return field->type().kind == FieldKind::Reference; };
        auto node = SceneNode::create(name_);
        node->setActive(false);
        auto tool = Ref<Scriptlet>(node->add(type)).as<BaseDebugComponent>();
        ToolWords::makeMissing(*tool);
        node->setActive(std::ranges::none_of(type.fields(), needs));
        return tool;
    }

    std::string name_, operation_;
    std::vector<std::string> words_;
};

DESCRIBE(ToolAct) { d.base<Act>().creates<Act>(); }

}

}
