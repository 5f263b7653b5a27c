/*
 * Lays out the first screen: a row of vehicles and the logo, which show from the start, and three
 * groups that start switched off, for the age, the consent and the controls. All of them go onto
 * one canvas owned by the scene loader, so the click names of the buttons must be operations that
 * it offers. The groups cover the same area and are meant to be shown in turn.
 */
#include "content/screens/elements.h"
#include "content/screens/keyHints.h"
#include "content/screens/screens.h"
#include "launch/sceneLoader.h"

namespace content {

namespace {

/// A key that grows on an upright screen, away from the text above.
Element lower(Element key) {
    constexpr float scale = 1.45f;
    Place place = key.place;
    // Distances are stretched along with the size, or the larger keys would run into each other: y
    // = -80 becomes -145, and y = -66 becomes about -125. The 20 units taken off first push
    // everything further down.
    place.position.y = scale * (place.position.y - 20);
    return upright(std::move(key), place, scale);
}

/// Who has to answer questions first sees at least what awaits him.
Element parade() {
    // Each picture is 112 wide, so the inner two end 114 units from the centre and leave 228 free.
    // The outer two end at 346, within half the canvas's reference width of 720.
    constexpr struct {
        float x;  // units; there are buttons in the middle
        const char* vehicle;
    } row[] = {{-290, "vehicle.3.1"}, {-170, "vehicle.0.0"}, {170, "vehicle.2.2"}, {290, "vehicle.1.3"}};
    std::vector<Element> vehicles;
    for (const auto& [x, vehicle] : row) vehicles.push_back(picture("", edge(bottom, {x, 14}, {112, 77}), vehicle));
    return group("parade", fill(), std::move(vehicles));
}

}  // namespace

game::SceneObject& addBootScreen(game::sceneLoader& loader) {
    const Element logo = group("bootLogo", fill(),
                               {label("", at(middle, {0, 40}, {620, 96}), 80, "HUBCAP", gold),
                                label("", at(middle, {0, -40}, {620, 96}), 80, "HEAT", red)});
    const Element age =
        grown(group("ageCanvas", fill(),
                    {label("", at(middle, {0, 130}, {600, 60}), 40, "how old are you?"),
                     label("ageLabel", at(middle, {0, 60}, {200, 70}), 60, "0", gold),
                     reaching({.kind = ElementKind::slider,
                               .name = "ageSlider",
                               .place = at(middle, {0, -10}, {520, 44}),
                               .min = 0,
                               .max = 99,
                               .value = 0},
                              {30, 8}),
                     button("ageConfirm", at(middle, {0, -100}, {240, 64}), "confirm", "confirmButton")},
                    false));
    Element box =
        settingButton("acceptButton", at(middle, {0, 10}, {300, 54}), "icon.privacy", "i agree", "toggleAccept");
    // Relies on how `settingButton` nests its children: the box comes first, and its first child
    // is the mark. The mark gets the name of the field here, before the button is moved into its
    // group.
    box.children[0].children[0].name = "hasAcceptedButton";
    const Element consent = group(
        "consentCanvas", fill(),
        {label("", at(middle, {0, 120}, {700, 120}), 26,
               "This game may show advertisements.\nWith your consent they are chosen to fit you.\nYou can "
               "withdraw it in the settings."),
         lower(std::move(box)),
         lower(button("okButton", at(middle, {0, -66}, {300, 60}), "continue", "confirmButton2")),
         lower(button("errorButton", at(middle, {0, -66}, {300, 60}), "continue without", "confirmWithoutConsent")),
         lower(button("policyBtn", at(middle, {0, -188}, {200, 40}), "privacy policy", "openPrivacyPolicy")),
         lower(button("", at(middle, {0, -136}, {200, 46}), "quit", "closeApp"))},
        false);
    const Element hint = group("controllerPopup", fill(),
                               {label("", at(middle, {0, 90}, {700, 60}), 28, "You can play with keyboard or gamepad:"),
                                drivingKeys("", at(middle, {0, 24}, {450, 46})),
                                lower(button("controllerOk", at(middle, {0, -80}, {240, 64}), "ok", "loadNext"))},
                               false);
    // Later elements are built after earlier ones, so the vehicles come first and the groups with
    // buttons follow.
    return addScreen(loader.object(), "boot", 10, {parade(), logo, age, consent, hint}, loader);
}

}  // namespace content
