// How FieldVisitor tells field types apart. Included by Describe.h only.
#pragma once

#include "platform/scene/Describe.h"

#include <utility>

namespace vorpex
{

Component* FindComponentOnObject(SceneObject& object, const std::function<bool(Component&)>& matches);

// The first matching branch wins, so their order matters: a type with its own Describe is walked
// as a record even if it also offers AsList, and whatever passes all tests must fit one of the
// Value overloads.
template <class T> void FieldVisitor::Visit(T& field)
{
    if constexpr (requires(FieldVisitor& fields) { field.Describe(fields); }) {
        field.Describe(*this);
        // Runs after Describe, so it sees the fields filled, and before FindMistakes, which thus
        // judges what OnLoaded made of them.
        if constexpr (requires { field.OnLoaded(); })
            if (WhyItVisits() != Purpose::Look)
                field.OnLoaded();
        if constexpr (requires { field.FindMistakes(); })
            if (WhyItVisits() == Purpose::Read)
                for (const std::string& mistake : field.FindMistakes())
                    ReportMistake(mistake);
    } else if constexpr (requires { field.AsList(); }) {
        Visit(field.AsList());
    } else if constexpr (std::is_enum_v<T>) {
        static_assert(NamedEnum<T>, "Give this enumeration names with VORPEX_ENUM_NAMES.");
        auto value = static_cast<std::int64_t>(field);
        EnumValue(value, EnumNames<T>::ROWS);
        field = static_cast<T>(value);
    } else if constexpr (std::is_integral_v<T> && !std::is_same_v<T, bool> &&
                         !std::is_same_v<T, std::int64_t>) {
        // Narrower integers travel as 64 bits and come back only if they fit: 300 for a
        // std::uint8_t is refused, and the field keeps its old value.
        auto value = static_cast<std::int64_t>(field);
        Value(value);
        if (std::in_range<T>(value))
            field = static_cast<T>(value);
        else
            RefuseNumber();
    } else {
        Value(field);
    }
}

template <class T> void FieldVisitor::Visit(Ref<T>& field)
{
    // Reference is one function for all T, so this local slot hides the type behind ReferenceSlot.
    // It holds the field by reference and lives just for this call.
    constexpr bool IS_OBJECT = std::is_same_v<T, SceneObject>;
    struct Slot : ReferenceSlot {
        explicit Slot(Ref<T>& argField) : field(argField) {}
        Component* TargetComponent() const override
        {
            if constexpr (IS_OBJECT)
                return nullptr;
            else
                return dynamic_cast<Component*>(field.Get());
        }
        SceneObject* TargetObject() const override
        {
            if constexpr (IS_OBJECT)
                return field.Get();
            else
                return nullptr;
        }
        bool PointAt(SceneObject* object) override
        {
            // Cleared before the search, so a target without a fitting component leaves the field
            // null instead of on its old target.
            field = nullptr;
            if (!object)
                return true;
            // The test handed to FindComponentOnObject does the work itself: it sets the field
            // when a component casts to T, so the returned pointer isn't needed.
            if constexpr (IS_OBJECT)
                field = Ref<T>(object);
            else
                FindComponentOnObject(*object, [this](Component& component) { return PointAt(component); });
            return static_cast<bool>(field);
        }
        bool PointAt([[maybe_unused]] Component& component) override
        {
            if constexpr (!IS_OBJECT)
                field = Ref<T>(dynamic_cast<T*>(&component));
            return static_cast<bool>(field);
        }
        const std::type_info& WantedType() const override { return typeid(T); }
        Ref<T>& field;
    } slot(field);
    Reference(slot);
}

template <class T> void FieldVisitor::Visit(std::shared_ptr<T>& field)
{
    static_assert(std::is_base_of_v<Asset, std::remove_const_t<T>>,
                  "Only assets are shared by designers' fields.");
    struct Slot : AssetSlot {
        explicit Slot(std::shared_ptr<T>& argField) : field(argField) {}
        std::shared_ptr<Asset> Get() const override
        {
            return std::const_pointer_cast<std::remove_const_t<T>>(field);
        }
        bool Set(std::shared_ptr<Asset> asset) override
        {
            // An asset of the wrong type leaves the field null and returns false; a null asset
            // clears the field and counts as success.
            field = std::dynamic_pointer_cast<T>(asset);
            return field || !asset;
        }
        std::type_index Family() const override { return AssetFamily<std::remove_const_t<T>>(); }
        const std::type_info& WantedType() const override { return typeid(T); }
        std::shared_ptr<T>& field;
    } slot(field);
    AssetValue(slot);
}

template <class T> void FieldVisitor::Visit(std::vector<T>& field)
{
    // The visitor answers with the length it wants. A reader with five JSON items grows a vector
    // of three by two; items that were there keep what the JSON doesn't mention.
    field.resize(List(field.size()));
    for (std::size_t i = 0; i < field.size(); ++i) {
        EnterItem(i);
        // std::vector<bool> hands out proxies, not bool&, so the item is visited as a copy and
        // written back.
        if constexpr (std::is_same_v<T, bool>) {
            bool item = field[i];
            Visit(item);
            field[i] = item;
        } else {
            Visit(field[i]);
        }
        LeaveField();
    }
}

template <class T, std::size_t Size> void FieldVisitor::Visit(std::array<T, Size>& field)
{
    // An array can't change its length: two JSON items for a Size of three leave the third as it
    // was, and of five the first three are visited.
    const std::size_t count = std::min(List(Size), Size);
    for (std::size_t i = 0; i < count; ++i) {
        EnterItem(i);
        Visit(field[i]);
        LeaveField();
    }
}

} // namespace vorpex
