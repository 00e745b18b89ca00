// Runs the numbered cases of a restless player. A case is one installation, started again and again until its
// events are used up. Each start is a process of its own, so that a kill loses what a real one loses, and a
// crash or a leak costs only its case.
#pragma once

#include "platform/base/Files.h"
#include "platform/base/Json.h"

#include <functional>
#include <memory>

namespace vorpex
{

class RestlessPlayer;

/// One start of the program.
struct RestlessRun {
    int caseNumber = 0;
    int startNumber = 0;
    Path folder;           // of the case
    JsonObject diary;      // what the player remembers of the earlier starts
    bool isTraced = false; // prints each event

    /// For the next start.
    void KeepDiary() const;
};

/// A whole `main`: `[cases] [first case] [--trace]`. The player is made in the process that it plays in.
int PlayRestlessCases(int numArguments, char** arguments,
                      const std::function<std::unique_ptr<RestlessPlayer>(RestlessRun&)>& makePlayer);

} // namespace vorpex
