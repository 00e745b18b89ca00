// Parts of a view that show one item of a designer-made bank, chosen by its index or by a named state.
#pragma once

#include "core/ui/Forward.h"
#include "core/ui/widgets/TextGraphicPair.h"
#include "platform/draw/Mesh.h"
#include "platform/scene/DataAsset.h"

#include <algorithm>
#include <memory>
#include <vector>

namespace vorpex
{

template <class T> class KESHotSwapBank : public DataAsset
{
public:
    std::vector<T> items;

    /// Fills the bank with empty entries.
    void Initialize(int size) { items = std::vector<T>(size); }
    const T& operator[](int index) const { return items.at(index); }
    int Count() const { return static_cast<int>(items.size()); }

    void Describe(FieldVisitor& fields) override
    {
        DataAsset::Describe(fields);
        VORPEX_FIELDS(fields, items);
    }
};

class KESHotSwapImageBank : public KESHotSwapBank<std::shared_ptr<Sprite>>
{
};
class KESHotSwapTextureBank : public KESHotSwapBank<std::shared_ptr<Texture>>
{
};
class KESHotSwapTextGraphicDefinitionBank : public KESHotSwapBank<KESTextGraphicDefinition>
{
};

/// A bank with one item for each value of an enumeration.
template <NamedEnum Enum, class Bank> class KESEnumTypedHotSwapBank : public Bank
{
public:
    using Bank::Initialize;
    void Initialize() { Initialize(static_cast<int>(std::size(EnumNames<Enum>::ROWS))); }
    using Bank::operator[];
    const auto& operator[](Enum value) const { return (*this)[static_cast<int>(value)]; }
};
template <class Enum> using KESTypedHotSwapImageBank = KESEnumTypedHotSwapBank<Enum, KESHotSwapImageBank>;
template <class Enum> using KESTypedHotSwapTextureBank = KESEnumTypedHotSwapBank<Enum, KESHotSwapTextureBank>;
template <class Enum>
using KESTypedHotSwapTextGraphicDefinitionBank =
    KESEnumTypedHotSwapBank<Enum, KESHotSwapTextGraphicDefinitionBank>;

/// Shows an item of its bank and remembers the index. A failed swap is logged and changes nothing.
template <class Bank> class KESHotSwapper : public Component
{
public:
    const std::shared_ptr<Bank>& GetBank() const { return _bank; }
    /// Clamps the current index to the new bank.
    void SetBank(std::shared_ptr<Bank> bank)
    {
        if (_bank == bank)
            return;
        _bank = std::move(bank);
        const int last = _bank ? std::max(_bank->Count() - 1, 0) : 0;
        currentHotSwapIndex = std::min(currentHotSwapIndex, last);
    }
    int GetCurrentHotSwapImageIndex() const { return currentHotSwapIndex; }

    void SwapTo(int imageIndex);
    template <class Enum>
        requires std::is_enum_v<Enum>
    void SwapTo(Enum imageEnum)
    {
        SwapTo(static_cast<int>(imageEnum));
    }

    void Describe(FieldVisitor& fields) override
    {
        Component::Describe(fields);
        fields("bank", _bank);
    }

protected:
    /// Returns false when there is no target. The index has been checked.
    virtual bool Show(int imageIndex) = 0;
    virtual void ReportFailure(int imageIndex) const;

private:
    int currentHotSwapIndex = 0;
    std::shared_ptr<Bank> _bank;
};

class KESHotSwapImage : public KESHotSwapper<KESHotSwapImageBank>
{
public:
    void Describe(FieldVisitor& fields) override;

protected:
    bool Show(int imageIndex) override;

private:
    Ref<Image> _targetImage; // the one on its object when the template names none
};

class KESHotSwapTextGraphicPair : public KESHotSwapper<KESHotSwapTextGraphicDefinitionBank>
{
public:
    void Describe(FieldVisitor& fields) override;

protected:
    bool Show(int imageIndex) override;

private:
    Ref<KESTextGraphicPair> _targetTextGraphicPair; // defaults to the one on its object
};

/// Swaps the main texture of a mesh's one material.
class KESHotSwapMeshRendererMaterialBase : public KESHotSwapper<KESHotSwapTextureBank>
{
public:
    MeshRenderer* targetMeshRenderer() const { return _targetMeshRenderer.Get(); }
    void Describe(FieldVisitor& fields) override;

protected:
    bool Show(int imageIndex) override;
    void ReportFailure(int imageIndex) const override;
    virtual Material& targetMaterial() = 0;

    Ref<MeshRenderer> _targetMeshRenderer; // defaults to the one on its object
};

/// Swaps the texture in a private copy of the renderer's material.
class KESHotSwapMeshRendererMaterial : public KESHotSwapMeshRendererMaterialBase
{
protected:
    Material& targetMaterial() override;

private:
    std::shared_ptr<Material> ownMaterial;
};

/// Swaps the texture in the shared material, for everything that is drawn with it.
class KESHotSwapMeshRendererSharedMaterial : public KESHotSwapMeshRendererMaterialBase
{
protected:
    Material& targetMaterial() override;
};

} // namespace vorpex
