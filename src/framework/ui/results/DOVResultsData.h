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
        DOVResultDataRow(std::string argTitle, DOVIResultsValue argLeft, DOVIResultsValue argRight,
                         bool argIsNewRecord)
            : rowTitle(std::move(argTitle)), leftColumnValue(std::move(argLeft)),
              rightColumnValue(std::move(argRight)), newPersonalRecord(argIsNewRecord)
        {
        }
        DOVResultDataRow(std::string argTitle, std::string argLeft, std::string argRight, bool argIsNewRecord)
            : DOVResultDataRow(std::move(argTitle), DOVResultsStaticValue{std::move(argLeft)},
                               DOVResultsStaticValue{std::move(argRight)}, argIsNewRecord)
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
