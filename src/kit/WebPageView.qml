import QtQuick
import QtWebEngine
import News.Kit

WebEngineView {
    id: view

    required property WebPage controller

    function report() {
        controller.report(loading, loadProgress, title, canGoBack, canGoForward);
    }

    settings.unknownUrlSchemePolicy: WebEngineSettings.AllowAllUnknownUrlSchemes
    settings.playbackRequiresUserGesture: false
    backgroundColor: "white"

    onLoadProgressChanged: report()
    onTitleChanged: report()
    onCanGoBackChanged: report()
    onCanGoForwardChanged: report()
    onLoadingChanged: info => {
        report();
        if (info.status === WebEngineView.LoadSucceededStatus) controller.ended(true, info.url.toString());
        if (info.status === WebEngineView.LoadFailedStatus) controller.ended(false, info.url.toString());
    }
    onNavigationRequested: request => {
        const kinds = {
            [WebEngineNavigationRequest.LinkClickedNavigation]: 0,
            [WebEngineNavigationRequest.FormSubmittedNavigation]: 1,
            [WebEngineNavigationRequest.BackForwardNavigation]: 2,
            [WebEngineNavigationRequest.ReloadNavigation]: 3
        };
        const kind = kinds[request.navigationType] ?? 5;
        if (!controller.allows(request.url.toString(), kind, request.isMainFrame)) request.reject();
    }
    onNewWindowRequested: request => {
        if (controller.allows(request.requestedUrl.toString(), 0, true)) view.url = request.requestedUrl;
    }
    onJavaScriptConsoleMessage: (level, message) => controller.said(message)
    onContextMenuRequested: request => request.accepted = true

    Component.onCompleted: {
        userScripts.collection = [{
            name: "start",
            sourceCode: controller.startScripts(),
            injectionPoint: WebEngineScript.DocumentCreation,
            worldId: WebEngineScript.MainWorld,
            runOnSubframes: true
        }];
        controller.ready();
    }

    Connections {
        target: view.controller

        function onAddressWanted(address: string) { view.url = address; }
        function onTextWanted(html: string, base: string) { view.loadHtml(html, base); }
        function onScriptWanted(number: int, script: string) {
            view.runJavaScript(script, value => view.controller.answered(number, value));
        }
        function onCommand(name: string) { view[name](); }
    }
}
