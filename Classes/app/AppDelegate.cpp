/*
 * Hands the host's start, pause and return calls on to QvCommon; at the start the application is
 * initialised before the login scene is shown.
 */
#include "app/AppDelegate.h"

#include "app/QvCommon.h"

bool AppDelegate::launched() {
    QvCommon::ApplicationInit();
    QvCommon::ShowSceneLogin();
    return true;
}
void AppDelegate::wentToBackground() {
    log("applicationDidEnterBackground");
    QvCommon::ApplicationDidEnterBackground();
}
void AppDelegate::comesToForeground() {
    log("applicationWillEnterForeground");
    QvCommon::ApplicationWillEnterForeground();
}
