/*
 * Guides the player through the character menu as a chain of overlay steps: open the menu, select
 * and apply a skin, switch to the eyes category, select and apply eyes, close the menu. Each step
 * names the method that shows the next one, so the overlay's polling drives the order. The last
 * one reports to the main, which closes this section.
 */
namespace Tamberlyn.Game;

/// <summary>The lobby tutorial's section on choosing a skin and eyes. It suggests an entry, but accepts any that the player owns.</summary>
public sealed class LobbyCharacterCustomizationView(TutorialOverlay overlay) : ITutorialStep
{
    /// <summary>
    /// Entry in the list that the hand points at; selecting another unlocked entry also ends the
    /// step.
    /// </summary>
    public int characterSkinID = 2;
    /// <summary>
    /// Both the index of the toggle to point at and the value that the menu's bodyCategoryIndex
    /// must reach.
    /// </summary>
    public int characterCategoryID = (int)CharacterProductData.BodyPart.Eyes;
    public int characterSecondCategoryItemID = 1;

    ITutorialMain? tutorialMain;

    static CharacterMenu menu => CharacterMenu.Instance;

    static bool IsMenuOpen => menu.SceneObject.ActiveSelf;

    public void SetTutorialMain(ITutorialMain main) => tutorialMain = main;

    public void Open() => overlay.Show(
        new TutorialStep("TutorialCharacter", static texts => texts.characterTutorialDialog) { IsModal = true, Target = static () => TutorialOverlay.FindControl(MainMenu.Instance!, "Character") }
            .When(static () => IsMenuOpen, OnMenuOpened));

    public void Close() => overlay.Clear();

    public void StepComplete() => tutorialMain?.OnStepCompleted();

    void OnMenuOpened()
    {
        AnalyticsManager.LogEvent("tutorial_show_lobby_character");
        ShowSelectSkin();
    }

    /// <summary>
    /// The apply step ends when the selected entry is in use, or when none is selected, as null !=
    /// false holds. Selecting a locked entry there returns here.
    /// </summary>
    void ShowSelectSkin() => ShowSelect("TutorialSelectSkin", static texts => texts.tutorialSelectSkin, characterSkinID,
        () => ShowApply("TutorialApplySkin", static texts => texts.tutorialApplySkin, ShowSelectSkin, ShowEyesCategory));

    void ShowEyesCategory() => overlay.Show(
        new TutorialStep("TutorialEyesCategory", static texts => texts.tutorialCategoryEyes) { IsModal = true, Target = () => menu.bodyCategoryToggles[characterCategoryID] }
            .When(() => menu.bodyCategoryIndex == characterCategoryID, ShowSelectEyes));

    void ShowSelectEyes() => ShowSelect("TutorialSelectEyes", static texts => texts.tutorialSelectEyes, characterSecondCategoryItemID,
        () => ShowApply("TutorialApplyEyes", static texts => texts.tutorialApplyEyes, ShowSelectEyes, ShowClose));

    void ShowClose() => overlay.Show(
        new TutorialStep("TutorialCloseCharacter", static texts => texts.tutorialCloseCustomization) { IsModal = true, Target = static () => TutorialOverlay.FindControl(menu, "Close") }
            .When(static () => !IsMenuOpen, StepComplete));

    /// <summary>
    /// An entry may be selected already when the step begins. Show resets WasClicked, so the step
    /// waits for a click before it accepts the selection; with no selection the comparison with
    /// true fails and the step stays.
    /// </summary>
    void ShowSelect(string name, TextSource text, int suggestedIndex, Action next)
    {
        menu.ScrollUp();
        overlay.Show(new TutorialStep(name, text) { IsModal = true, Target = () => menu.GetEntry(suggestedIndex), OpenArea = menu.ListArea }
            .When(() => overlay.WasClicked && menu.GetSelectedEntry()?.GetData().IsUnlock() == true, next));
    }

    /// <param name="back">Runs when the player selects an entry that has a price: the button would buy it.</param>
    void ShowApply(string name, TextSource text, Action back, Action next) => overlay.Show(
        new TutorialStep(name, text) { IsModal = true, Target = static () => menu.button, OpenArea = menu.ListArea }
            .When(static () => menu.GetSelectedEntry()?.GetData().IsUsed() != false, next)
            .When(static () => menu.GetSelectedEntry()?.GetData().IsUnlock() == false, back));
}
