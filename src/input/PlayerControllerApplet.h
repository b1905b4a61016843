#pragma once

// Where a console would ask the players to pair their controllers. Here the controllers that are present are accepted.
class PlayerControllerApplet {
public:
    static void CallApplet();  // for as many players as the gameplay type has

    static inline int minNumberOfPlayers = 0, maxNumberOfPlayers = 0;  // of the last call
};
