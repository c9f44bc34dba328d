#pragma once

class UIPopup;

// Closes a popup, if it is still there, and begins the next level of the newest restaurant, where the events'
// points are earned. One that is not on the device is fetched from the list of restaurants.
void PlayNewest(UIPopup* popup);
