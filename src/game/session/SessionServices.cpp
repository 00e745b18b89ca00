/*
 * Holds the one shared set of services, created at first use.
 */
#include "game/session/SessionServices.h"

namespace vorpex
{

SessionServices& SessionServices::Current()
{
    static SessionServices services;
    return services;
}

} // namespace vorpex
