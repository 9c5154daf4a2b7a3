/*
 * Registers itself so that others can read the id and source of the web log-in, and on its start
 * runs the page's two steplets if there is a page.
 */
#include "net/social/WebGLDataCollector.h"

#include "core/registry/ComponentProvider.h"
#include "net/social/IWebPage.h"

namespace game {

DESCRIBE(WebGLDataCollector) { d.base<Scriptlet>(); }

void WebGLDataCollector::onCreate() { ComponentProvider::registerComponent<WebGLDataCollector>(this); }

void WebGLDataCollector::onStart() {
    auto page = D::i<IWebPage>();
    if (!page) return;
    startSteplet(page->subscribeToUserID());
    startSteplet(page->loadWebAttribution());
}

void WebGLDataCollector::onWebLoginCompleted(const std::string& uid, const std::string& source) {
    uid_ = uid;
    source_ = source;
}

}
