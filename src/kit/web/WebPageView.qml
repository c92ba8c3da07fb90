import QtQuick
import QtWebEngine
import News.Kit

WebEngineView {
    id: view

    required property WebPage controller
    property JavaScriptDialogRequest question

    function report() {
        controller.report(loadProgress, title, url, canGoBack, canGoForward);
    }
    function forgetHistory() { history.clear(); }
    // qmllint disable type unqualified
    function runAtStart(scripts: string) {
        const script = (name, sourceCode, worldId) => ({
            name, sourceCode, worldId, injectionPoint: WebEngineScript.DocumentCreation, runOnSubframes: true
        });
        const witness = script("witness", controller.scripts.witness, WebEngineScript.ApplicationWorld);
        const others = scripts === "" ? [] : [script("start", scripts, WebEngineScript.MainWorld)];
        userScripts.collection = [witness].concat(others);
    }
    function write(script: string) {
        runJavaScript(script, WebEngineScript.ApplicationWorld);
    }
    // qmllint enable type unqualified

    settings {
        unknownUrlSchemePolicy: WebEngineSettings.AllowAllUnknownUrlSchemes
        playbackRequiresUserGesture: false
        showScrollBars: false
        errorPageEnabled: false
    }
    backgroundColor: "white"
    // A page may keep buttons at its lower edge, so it ends above a floating bar.
    anchors { fill: parent; bottomMargin: Foot.room }

    onLoadProgressChanged: report()
    onTitleChanged: report()
    onUrlChanged: report()
    onCanGoBackChanged: report()
    onCanGoForwardChanged: report()
    onLoadingChanged: info => {
        report();
        // A server's own page about an error is a page.
        const isPage = info.status === WebEngineView.LoadSucceededStatus
                     || info.errorDomain === WebEngineLoadingInfo.HttpStatusCodeDomain;
        if (info.status === WebEngineView.LoadStartedStatus) controller.started();
        else if (info.status === WebEngineView.LoadStoppedStatus) controller.stopped(info.url, loading);
        else controller.ended(isPage, info.url.toString(), info.errorCode, loading);
    }
    onNavigationRequested: request => {
        const kinds = {
            [WebEngineNavigationRequest.LinkClickedNavigation]: NavigationKind.Link,
            [WebEngineNavigationRequest.FormSubmittedNavigation]: NavigationKind.Form,
            [WebEngineNavigationRequest.BackForwardNavigation]: NavigationKind.BackForward,
            [WebEngineNavigationRequest.ReloadNavigation]: NavigationKind.Reload
        };
        const kind = kinds[request.navigationType] ?? NavigationKind.Other;
        const typed = request.navigationType === WebEngineNavigationRequest.TypedNavigation;
        const redirected = request.navigationType === WebEngineNavigationRequest.RedirectNavigation;
        if (!controller.navigates(request.url, kind, request.isMainFrame, typed, redirected)) request.reject();
    }
    onNewWindowRequested: request => controller.opensWindow(request.requestedUrl, request.userInitiated)
    onScrollPositionChanged: controller.scrolled(scrollPosition.y / Screen.devicePixelRatio)
    onJavaScriptConsoleMessage: (level, message) => controller.said(message)
    onJavaScriptDialogRequested: request => {
        request.accepted = true;
        const holdsBack = request.type === JavaScriptDialogRequest.DialogTypeBeforeUnload;
        if (holdsBack || controller.isLeaving()) return request.dialogAccept();
        question = request;
        controller.questions.ask(request.type, request.message, request.defaultText);
    }
    onAuthenticationDialogRequested: request => {
        request.accepted = true;
        request.dialogReject();
    }
    onCertificateError: error => error.rejectCertificate()
    onContextMenuRequested: request => request.accepted = true
    onRenderProcessTerminated: status => {
        if (status !== WebEngineView.NormalTerminationStatus) controller.ended(false, controller.address, -1);
    }

    Component.onCompleted: controller.ready()

    Connections {
        target: view.controller

        function onAddressWanted(address: string) { view.url = address; }
        function onTextWanted(html: string, base: string) { view.loadHtml(html, base); }
        function onCommand(name: string) {
            view[name]();
            view.report(); // while a load is pending, nothing else tells that no step is left
        }
    }
    Connections {
        target: view.controller.scripts

        function onStartScriptsWanted(scripts: string) { view.runAtStart(scripts); }
        function onWritingWanted(script: string) { view.write(script); }
        function onWanted(number: int, script: string) {
            view.runJavaScript(script, value => view.controller.scripts.answered(number, value));
        }
    }
    Connections {
        target: view.controller.questions

        function onAnswered(accepted: bool, text: string) {
            if (accepted) view.question.dialogAccept(text);
            else view.question.dialogReject();
        }
    }
    Connections {
        target: view.profile

        // Asked for its view, a download whose frame has gone ends the app. So each page is asked in turn.
        function onDownloadRequested(download) {
            const isFree = download.state === WebEngineDownloadRequest.DownloadRequested;
            if (isFree && view.controller.takesDownload(download.url)) download.cancel();
        }
    }
}
