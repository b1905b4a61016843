#pragma once

#include <string>
#include <vector>

template <class T>
class Class;

// The hints of one tutorial, written down as a record of their own.
struct TutorialData {
    struct TutorialEvent {
        bool showMessage = true;
        std::string message;  // a text id
        float arrowRotation = 0;
        std::string objectParent, objectToSelect;  // names: what it points at, and where to look for that

        static void Describe(Class<TutorialEvent>& table);
    };

    std::string tutorialID;
    std::vector<TutorialEvent> tutorialEvents;

    static void Describe(Class<TutorialData>& table);
};
