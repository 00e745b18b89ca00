// The table of the results screen.
#pragma once

#include <functional>
#include <string>
#include <variant>
#include <vector>

namespace vorpex
{

struct DOVResultsStaticValue {
    std::string text;
};

/// Counts up from 0.
struct DOVResultsTweenedValue {
    float targetValue = 0;
    std::function<std::string(float)> valueFormatter;
};

/// An empty value leaves its cell as it is.
using DOVIResultsValue = std::variant<std::monostate, DOVResultsStaticValue, DOVResultsTweenedValue>;

struct DOVResultsData {
    struct DOVResultDataRow {
        DOVResultDataRow(std::string title, DOVIResultsValue left, DOVIResultsValue right, bool isNewRecord)
            : rowTitle(std::move(title)), leftColumnValue(std::move(left)),
              rightColumnValue(std::move(right)), newPersonalRecord(isNewRecord)
        {
        }
        DOVResultDataRow(std::string title, std::string left, std::string right, bool isNewRecord)
            : DOVResultDataRow(std::move(title), DOVResultsStaticValue{std::move(left)},
                               DOVResultsStaticValue{std::move(right)}, isNewRecord)
        {
        }

        std::string rowTitle;
        DOVIResultsValue leftColumnValue;
        DOVIResultsValue rightColumnValue;
        // For the caller; the screen reads neither.
        bool newPersonalRecord = false;
        int leaderboardRank = 0;
    };

    std::string leftColumnTitle;
    std::string rightColumnTitle;
    std::vector<DOVResultDataRow> resultRows;
};

} // namespace vorpex
