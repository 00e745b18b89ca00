#pragma once

#include "platform/ui/controls/Selectable.h"

#include <string>
#include <vector>

namespace vorpex
{

/// One choice out of a list that opens on a tap.
class DropDown : public Selectable
{
public:
    ListenerList<int> onValueChanged; // only when the choice really changes

    const std::vector<std::string>& Options() const { return options; }
    void SetOptions(std::vector<std::string> argOptions);

    int Value() const { return value; }
    void SetValue(int index);         // clamped
    void SetValueSilently(int index); // the same, but -1 stands for no choice

    void Open();
    void Close();
    bool IsOpen() const { return static_cast<bool>(list); }
    /// The entry under the pointer while open; -1 without one.
    int HoveredIndex() const { return IsOpen() ? hoveredIndex : -1; }

    bool Handles(PointerEventKind kind) const override;
    void OnPointerClick(const PointerEvent& event) override;
    bool HandleBackKey() override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void ShowValue();
    void AddEntry(int index, const Toggle& entryTemplate);

    std::vector<std::string> options;
    int value = 0;
    int hoveredIndex = -1;
    Ref<TextLabel> captionText;
    Ref<SceneObject> listTemplate; // inactive; cloned on opening. Its first toggle is cloned for each entry
    Ref<SceneObject> list;
    Ref<SceneObject> blocker; // a tap beside the list closes it
};

} // namespace vorpex
