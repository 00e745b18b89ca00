#pragma once

#include "platform/scene/Describe.h"

#include <string>
#include <vector>

namespace vorpex
{

/// Finds the required fields that a file has left empty. Runs after a file is read whole, because a template
/// may fill in the fields of one that it nests.
class RequiredFieldCheck : public FieldVisitor
{
public:
    static constexpr const char* PROBLEM = "is required, but not set";

    /// The empty ones, each as the end of a place: ".titleText", ".stars[2]".
    template <class T> static std::vector<std::string> EmptyFieldsOf(T& described)
    {
        RequiredFieldCheck check;
        described.Describe(check);
        return std::move(check.emptyFields);
    }

protected:
    bool EnterField(std::string_view name) override;
    void MarkRequired() override { levels.back().isRequired = true; }
    void EnterItem(std::size_t index) override;
    void LeaveField() override { levels.pop_back(); }

    std::size_t List(std::size_t size) override;
    void Reference(ReferenceSlot& slot) override;
    void AssetValue(AssetSlot& slot) override;
    void Value(std::string& value) override;

    // Values of these types are never empty.
    void Value(bool&) override {}
    void Value(std::int64_t&) override {}
    void Value(float&) override {}
    void Value(double&) override {}
    void Value(Vector2&) override {}
    void Value(Vector3&) override {}
    void Value(Color&) override {}
    void Value(Rect&) override {}
    void EnumValue(std::int64_t&, std::span<const EnumName>) override {}

private:
    struct Level {
        std::string_view name; // empty for an item of a list
        std::size_t index = 0;
        bool isRequired = false;
    };
    bool IsRequired() const { return !levels.empty() && levels.back().isRequired; }
    void Check(bool isSet);

    std::vector<Level> levels;
    std::vector<std::string> emptyFields;
};

} // namespace vorpex
