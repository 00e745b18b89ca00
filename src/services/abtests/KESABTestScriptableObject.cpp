/*
 * Matches the words of a link against an A/B test's settings and checks those settings for
 * consistency. IsNamedInLink tells whether a link means this test, and FindCollapseTo turns a
 * bucket name into the collapse that leads there. FindMistakes reports collapses whose bucket id
 * differs from its position, a rule the lookup relies on.
 */
#include "services/abtests/KESABTestScriptableObject.h"

#include "platform/base/Format.h"
#include "platform/base/Text.h"

namespace vorpex
{

VORPEX_DATA_ASSET(KESABTestScriptableObject);

bool KESABTestScriptableObject::IsNamedInLink(std::string_view argTestName) const
{
    return EqualsIgnoringCase(testCollapsedAnalyticEvent, argTestName) ||
           EqualsIgnoringCase(adParamToCollapse, argTestName);
}

const KESABTestScriptableObject::CollapseConfig*
KESABTestScriptableObject::FindCollapseTo(std::string_view bucketName) const
{
    // The id serves as an index here, and at() throws if it lies outside the list. With the
    // default settings, "B Bucket" passes over the collapse to 0 and returns the one with
    // adParamValue 2.
    for (const CollapseConfig& collapse : testCollapseConfig) {
        const Bucket& bucket = buckets.at(collapse.bucketToCollapseTo);
        if (EqualsIgnoringCase(bucket.nameForAnalytics, bucketName) ||
            EqualsIgnoringCase(bucket.name, bucketName))
            return &collapse;
    }
    return nullptr;
}

std::vector<std::string> KESABTestScriptableObject::FindMistakes() const
{
    std::vector<std::string> mistakes;
    // The range is tested before the id is used as an index. With two buckets, a collapse to 2 is
    // reported without reading buckets[2].
    for (const CollapseConfig& collapse : testCollapseConfig)
        if (const int id = collapse.bucketToCollapseTo;
            id < 0 || id >= std::ssize(buckets) || buckets[id].id != id)
            mistakes.push_back(
                Format("a collapse to bucket {0} needs the bucket with that id at that position", id));
    return mistakes;
}

void KESABTestScriptableObject::Bucket::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, id, weight, name, nameForAnalytics);
}

void KESABTestScriptableObject::CollapseConfig::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, adParamValue, bucketToCollapseTo, futureUsersOnly, collapseImmediately);
}

void KESABTestScriptableObject::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, testName, targetedUserTypes, targetedUserPlatforms, targetedUserDevices, buckets);
    VORPEX_FIELDS(fields, shouldCollapseViaAdParams, shouldCollapseViaLaunchUrl, adParamToCollapse,
                  testCollapseConfig);
    VORPEX_FIELDS(fields, selectedAnalyticsServices, bucketSelectedAnalyticEvent, testCollapsedAnalyticEvent);
}

} // namespace vorpex
