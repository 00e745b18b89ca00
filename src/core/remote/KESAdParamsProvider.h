#pragma once

#include "core/containers/CallbackList.h"

#include <atomic>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace vorpex
{

/// A source of ad params. The ad manager owns the one in use; everyone else reads through KESAdParams.
class KESAdParamsProvider : public Referable
{
public:
    using OnAdParamsReadyCB = Listener<>;
    using Texts = std::vector<std::string>;

    virtual std::string GetString(std::string_view key, std::string_view defaultValue = {}) const = 0;
    virtual int GetInt(std::string_view key, int defaultValue = 0) const = 0;
    virtual bool GetBool(std::string_view key, bool defaultValue = false) const = 0;
    virtual std::optional<Texts> GetArray(std::string_view key) const = 0;

    bool adParamsReceived() const { return areReceived; }
    /// Called at once when the params are there, else at each ready signal, on the signal's thread.
    virtual void SetOnAdParamsReadyCB(const OnAdParamsReadyCB& callback);

protected:
    virtual void OnAdParamsReady();
    /// Arrays travel as `{"arraydata": ["first", "second"]}`. A damaged text is logged and gives none.
    static Texts AdParamArrayWrapperStringToArray(std::string_view text);

private:
    CallbackList<> onAdParamsReady;
    std::atomic<bool> areReceived = false;
};

} // namespace vorpex
