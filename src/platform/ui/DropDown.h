// One choice out of a list that opens on a tap.
#pragma once

#include "platform/draw/Texture.h"
#include "platform/ui/Selectable.h"

#include <string>
#include <vector>

namespace vorpex
{

class DropDown : public Selectable
{
public:
    struct Option {
        std::string text;
        std::shared_ptr<Sprite> sprite;
        void Describe(FieldVisitor& fields);
    };

    ListenerList<int> onValueChanged; // only when the choice really changes

    const std::vector<Option>& Options() const { return options; }
    void SetOptions(std::vector<Option> newOptions);
    void SetOptions(const std::vector<std::string>& texts);

    int Value() const { return value; }
    void SetValue(int index); // clamped
    void SetValueWithoutNotify(int index);

    void Open();
    void Close();
    bool IsOpen() const { return static_cast<bool>(list); }
    /// The entry under the pointer while open; -1 without one.
    int HoveredIndex() const { return hoveredIndex; }

    bool Handles(PointerEventKind kind) const override;
    void OnPointerClick(const PointerEvent& event) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void OnDisabled() override;

private:
    void ShowValue();
    void AddEntry(int index, SceneObject& entryTemplate);

    std::vector<Option> options;
    int value = 0;
    int hoveredIndex = -1;
    Ref<TextLabel> captionText;
    Ref<Image> captionImage;
    Ref<SceneObject> listTemplate; // inactive; copied when opening
    Ref<Toggle> entryTemplate;     // inside it, with a label below
    Ref<SceneObject> list;
    Ref<SceneObject> blocker; // a tap beside the list closes it
};

} // namespace vorpex
