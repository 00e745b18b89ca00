#pragma once

#include "core/statistics/IntRecords.h"
#include "core/statistics/KESAverageRecord.h"
#include "core/statistics/KESStatistics.h"
#include "platform/base/Numbers.h"

namespace vorpex
{

/// Records of seconds, which are shown as minutes and seconds.
template <class Record> class TimeRecord : public Record
{
public:
    using Record::Record;
    /// An average is cut to whole seconds.
    std::string ValueString(const Culture&) const override
    {
        return KESStatistics::FormatTimeValueInSeconds(ToInt(this->value()));
    }
};

using KESCumulativeIntTimeRecord = TimeRecord<KESCumulativeIntRecord>;
using KESMaximumIntTimeRecord = TimeRecord<KESMaximumIntRecord>;
using KESMinimumIntTimeRecord = TimeRecord<KESMinimumIntRecord>;
using KESAverageTimeRecord = TimeRecord<KESAverageRecord>;

} // namespace vorpex
