/*
 * Names the fields of a tutorial record and of the events nested in it for the class tables, and
 * does nothing else.
 */
#include "input/tutorials/TutorialData.h"

#include "engine/data/Class.h"

void TutorialData::TutorialEvent::Describe(Class<TutorialEvent>& table) {
    table.Field<&TutorialEvent::showMessage>();
    table.Field<&TutorialEvent::message>();
    table.Field<&TutorialEvent::arrowRotation>();
    table.Field<&TutorialEvent::objectParent>();
    table.Field<&TutorialEvent::objectToSelect>();
}

void TutorialData::Describe(Class<TutorialData>& table) {
    table.Field<&TutorialData::tutorialID>();
    table.Field<&TutorialData::tutorialEvents>();
}
