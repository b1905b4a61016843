#include "input/tutorials/TutorialData.h"

#include "engine/data/Class.h"

void TutorialData::TutorialEvent::Describe(Class<TutorialEvent>& table) {
    table.Field("showMessage", &TutorialEvent::showMessage);
    table.Field("message", &TutorialEvent::message);
    table.Field("arrowRotation", &TutorialEvent::arrowRotation);
    table.Field("objectParent", &TutorialEvent::objectParent);
    table.Field("objectToSelect", &TutorialEvent::objectToSelect);
}

void TutorialData::Describe(Class<TutorialData>& table) {
    table.Field("tutorialID", &TutorialData::tutorialID);
    table.Field("tutorialEvents", &TutorialData::tutorialEvents);
}
