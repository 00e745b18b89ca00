#pragma once

#include "core/containers/KESEvent.h"

#include <memory>
#include <utility>

namespace vorpex
{

/// A value that tells its listeners when it is written. Copies share their listeners.
template <class T> class KESWatchedValue
{
public:
    explicit KESWatchedValue(T value = {})
        : _onValueChanged(std::make_shared<KESEvent<T>>()), _value(std::move(value))
    {
    }

    const T& value() const { return _value; }
    operator const T&() const { return _value; }
    /// Tells the listeners even when the value stays the same.
    void SetValue(T newValue)
    {
        _value = std::move(newValue);
        _onValueChanged->Trigger(_value);
    }
    KESWatchedValue& operator=(T newValue)
    {
        SetValue(std::move(newValue));
        return *this;
    }
    KESEvent<T>& onValueChanged() { return *_onValueChanged; }

private:
    std::shared_ptr<KESEvent<T>> _onValueChanged;
    T _value;
};

} // namespace vorpex
