#pragma once

#include "engine/scene/Component.h"

// Where a console would ask the players to pair their controllers: when the number of players changes, and when a
// controller is lost. Here the controllers that are present are accepted, so it only notes how many are wanted. The one
// in the first scene serves the whole run, and any other destroys its object.
class PlayerControllerApplet : public Component {
public:
    static void CallApplet();  // a call during a run changes nothing

    static inline int minNumberOfPlayers = 0, maxNumberOfPlayers = 0;  // of the last run

protected:
    void OnCreated() override;

private:
    Routine ShowControllerAppletSoon();

    RoutineHandle _run;
    static inline Ref<PlayerControllerApplet> _instance;
};
