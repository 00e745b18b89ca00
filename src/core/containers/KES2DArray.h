#pragma once

#include "core/containers/KESTuple.h"
#include "platform/base/FieldList.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

namespace vorpex
{

/// Rectangular grids of values that designers can store.
template <class Element> class KES2DArray
{
public:
    /// Stored row by row. Bools are kept as bytes, since vector<bool> has no addressable elements.
    using Cell = std::conditional_t<std::is_same_v<Element, bool>, unsigned char, Element>;

    KES2DArray() = default;
    KES2DArray(int arrayWidth, int arrayHeight) : _width(arrayWidth), _height(arrayHeight)
    {
        if (arrayWidth < 0 || arrayHeight < 0)
            throw std::invalid_argument("A grid can't have a negative size");
        data.resize(static_cast<std::size_t>(arrayWidth) * static_cast<std::size_t>(arrayHeight));
    }

    int width() const { return _width; }
    int height() const { return _height; }

    /// Throws std::out_of_range outside the grid.
    Cell& operator()(int x, int y)
    {
        if (!IsInside(x, y))
            throw std::out_of_range("The cell lies outside the grid");
        return data[Place(x, y)];
    }
    Element operator()(int x, int y) const
    {
        return static_cast<Element>(const_cast<KES2DArray&>(*this)(x, y));
    }
    Element SafeGetOrDefault(int x, int y, Element defaultValue) const
    {
        return IsInside(x, y) ? static_cast<Element>(data[Place(x, y)]) : defaultValue;
    }

    void FillArrayWithValue(const Element& value) { std::fill(data.begin(), data.end(), Cell(value)); }
    int GetValueCount(const Element& value) const
    {
        return static_cast<int>(std::count_if(
            data.begin(), data.end(), [&](const Cell& cell) { return EqualsValue(cell, Cell(value)); }));
    }

    std::vector<Cell>& GetData() { return data; }
    const std::vector<Cell>& GetData() const { return data; }
    /// Ignored unless it has exactly as many cells.
    void SetData(std::vector<Cell> newData)
    {
        if (newData.size() == data.size())
            data = std::move(newData);
    }
    /// `copyTo` takes the size and the cells of `copyFrom`.
    static void CopyArrayData(KES2DArray& copyTo, const KES2DArray& copyFrom) { copyTo = copyFrom; }

    template <class Visitor> void Describe(Visitor& fields)
    {
        fields("width", _width);
        fields("height", _height);
        VORPEX_FIELDS(fields, data);
        // Designers' data may be damaged; the size must hold for every later read.
        _width = std::max(_width, 0);
        _height = std::max(_height, 0);
        data.resize(static_cast<std::size_t>(_width) * static_cast<std::size_t>(_height));
    }

private:
    bool IsInside(int x, int y) const { return x >= 0 && x < _width && y >= 0 && y < _height; }
    std::size_t Place(int x, int y) const
    {
        return static_cast<std::size_t>(x) + static_cast<std::size_t>(y) * static_cast<std::size_t>(_width);
    }

    int _width = 0;
    int _height = 0;
    std::vector<Cell> data;
};

using KES2DBoolArray = KES2DArray<bool>;
using KES2DIntArray = KES2DArray<int>;
using KES2DFloatArray = KES2DArray<float>;

} // namespace vorpex
