// Puts one template before a camera, for people who work on it.
#pragma once

#include <string>

namespace vorpex
{

/// Interface templates stand on the canvas of the scene "Stage"; a camera that sees all of it is made for a
/// world template without one. False, and a message, when the template can't be read.
bool ShowTemplate(const std::string& path);

} // namespace vorpex
