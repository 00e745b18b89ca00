#pragma once

#include "services/privacy/KESUserDataRightsFlagHandler.h"
#include "support/Restored.h"

namespace vorpex
{

/// A player who has accepted the privacy terms of a country, as after the loading scene. The consent is
/// stored in the present data folder; the rest is put back at its end.
struct ConsentingPlayer : ChangeableDevice {
    void ConsentIn(const std::string& country)
    {
        device->country = country;
        settings->Set("services.assumeNetwork", true);
        flags->DesignateByCountry();
        flags->UserConsentApproved();
    }

    Restored<KESUserDataRightsFlagHandler> flags{KESUserDataRightsFlagHandler::instance()};
};

} // namespace vorpex
