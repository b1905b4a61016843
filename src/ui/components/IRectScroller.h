#pragma once

#include "engine/scene/Object.h"

// Stands on a popup with a long list, and brings what is asked for into its sight.
class IRectScroller : public Component {
public:
    bool IfObjectFitsRect(const Object& element) const;  // the whole of it is seen
    virtual void ScrollToObject(const Object& element) = 0;

    Ref<Object> containerRect;  // what the list is seen through

    static void Describe(Class<IRectScroller>& table);
};
