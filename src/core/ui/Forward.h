/*
 * Declares the UI types by name only, so that headers can mention them in pointers, references and
 * parameters without including their full definitions.
 */
#pragma once

#include "core/tween/Forward.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class KESBackgroundDimmer;
class KESBackgroundDimmerShared;
class KESIDimmableView;
class KESIMultiLayoutElement;
class KESIPresentableUIView;
class KESIUIView;
class KESMultiLayoutElementBase;
class KESPresentationParams;
class KESUIManager;
struct KESLayout;
struct KESMessageBoxConfig;
struct KESPresentationParameter;
template <class T> class KESMultiLayoutUI;
template <class T> class KESPopup;

} // namespace vorpex
