// A web page over the screen; nothing but `onTop` can be drawn over it. The program installs the real one (see webkit/); until
// then, and so in tests and pictures, it is a ScriptedWebView.
//
// It talks only to its own page: the main frame, while that has the origin that was loaded. Whatever a link leads to is shown,
// but gets no script and is not heard.
#pragma once
#include "engine/canvas/Rect.h"
#include "engine/network/HttpHeaders.h"
#include "engine/scene/Object.h"

namespace engine {

struct WebRequest {
    std::string url;
    HttpHeaders headers; // for the page itself, not for what it loads
    // For the page's host. Scripts cannot read them, and the host's other ports cannot be reached.
    std::vector<std::pair<std::string, std::string>> cookies;
};

// In pixels.
struct WebMargins {
    int left = 0, top = 0, right = 0, bottom = 0;
    bool operator==(const WebMargins&) const = default;
};

class WebView : public Component {
public:
    // The function by which a page sends one text. It is there before the page's first script runs.
    static constexpr char pageFunction[] = "CindralOutgoing";

    // Invisible and empty, with no cache, cookie or storage of an earlier one. It ends with its object.
    static WebView& AddTo(Object& object);
    using Maker = WebView& (*)(Object&);
    static void SetMaker(Maker maker);
    // For a dialog of the app's: the pages that there are now go out of sight, and run on, for as long as anybody keeps this.
    [[nodiscard]] static std::shared_ptr<void> StepAside();

    // These tell the main frame's address. None is raised inside a call to the view.
    Event<const std::string&> loadStarted, loaded;
    Event<const std::string&> loadFailed; // why
    Event<const std::string&> messageCame;
    // The page's process is gone, or could not be had.
    Event<> died;

    // A rectangle of the app's, such as a button: it is seen and touched as if there were no page, and the page can neither cover
    // nor feel it.
    Ref<Rect> onTop;

    void Load(const WebRequest& request);
    void Evaluate(const std::string& script);
    void SetVisible(bool now);
    void SetMargins(WebMargins now);
    bool Visible() const;
    WebMargins Margins() const { return margins; }

protected:
    virtual void Navigate(const WebRequest& request) = 0;
    // Runs it only if the page still has this origin by then.
    virtual void Run(const std::string& script, const std::string& origin) = 0;
    virtual void Arrange() {}
    // From the main frame, whose origin the page cannot forge.
    void Receive(const std::string& origin, const std::string& text) const;
    static std::string OriginOf(const std::string& url);

private:
    std::string ownOrigin;
    WebMargins margins;
    bool visible = false;
    std::shared_ptr<int> aside = std::make_shared<int>(); // counts who has asked it to step aside
};

}
