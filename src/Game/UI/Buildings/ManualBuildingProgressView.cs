/*
 * Shows how far a block-by-block build has come and which block is to be placed next. Build
 * creates the panel hidden, Show opens it with a title and price, and UpdateFill and SetNextBlock
 * then keep it current. The panel changes nothing in the world itself: both of its buttons call
 * the building card, which pays for the rest or gives the build up.
 */
namespace Tamberlyn.Game;

/// <summary>The HUD panel of a block-by-block build: its progress, the next block, and buttons to finish it for a price or to give up.</summary>
public sealed class ManualBuildingProgressView : Component
{
    Image progressFill = null!;
    Text titleText = null!;
    Text countText = null!;
    BuildingButton finishButton = null!;
    Image nextIcon = null!;
    Text nextText = null!;
    (BlockData? Block, bool IsMissing) next;

    public float FillAmount => progressFill.FillAmount;

    /// <summary>Builds the panel, hidden.</summary>
    public static ManualBuildingProgressView Build(Transform parent, bool isTouch)
    {
        var keys = isTouch ? null : Keys.Instance;
        var panel = BuildingPanel.Add(parent, nameof(ManualBuildingProgressView), Vector2.One, new(-HudStyle.Margin, -184), isTouch);
        var view = panel.SceneObject.Add<ManualBuildingProgressView>();
        var header = BuildingPanel.AddRow(panel);
        view.titleText = BuildingPanel.AddTitle(header, TextAnchor.MiddleLeft);
        view.countText = Ui.Label(header, size: Theme.Current.smallSize, alignment: TextAnchor.MiddleRight);
        view.progressFill = Ui.ProgressBar(panel);
        var nextRow = BuildingPanel.AddRow(panel);
        view.nextIcon = Ui.Icon(nextRow, null, 56);
        view.nextText = Ui.Label(nextRow, size: Theme.Current.smallSize);
        view.nextText.Rect.SetLayoutSize(width: 0, height: 60).Stretch(height: 0);
        view.nextText.AutoSize = true;
        var row = BuildingPanel.AddRow(panel);
        BuildingButton.AddIcon(row, "AbandonBuilding", "close", keys?.abandonBuilding, view.AskToAbandon);
        view.finishButton = BuildingButton.AddText(row, "FinishBuilding", static texts => texts.finish, keys?.finishBuilding, OnInstantBuildClicked, ButtonKind.Special, width: 310);
        view.Hide();
        return view;
    }

    /// <summary>
    /// Uses the same question and checks as the finish button shown while choosing a position.
    /// Without a card, the click does nothing.
    /// </summary>
    public static void OnInstantBuildClicked() => ManualBuildingCardView.Instance?.OnBuildInstantButton();

    public void Show(string title, Currency price)
    {
        SceneObject.SetActive(true);
        titleText.Value = title;
        finishButton.SetPrice(price);
    }

    /// <summary>
    /// The cast avoids an integer division, which would give 0 until the end: 3 of 12 fills 0.25
    /// and reads "3 / 12". The maximum must be above zero.
    /// </summary>
    public void UpdateFill(int current, int max) => (progressFill.FillAmount, countText.Value) = ((float)current / max, $"{current} / {max}");

    /// <param name="isMissing">The player doesn't carry this block.</param>
    public void SetNextBlock(BlockData block, bool isMissing)
    {
        // Repeated calls with the same block and state return here, without setting the icon and
        // text again. A block that the player has since picked up or run out of differs in
        // isMissing and passes.
        if (next == (block, isMissing))
            return;
        (next, nextIcon.Sprite) = ((block, isMissing), block.GetIcon());
        nextText.Localize(texts => $"<b>{block.GetTranslatedTitle()}</b>\n{(isMissing ? texts.notEnoughResources : texts.placeMarkedBlock)}");
    }

    void AskToAbandon()
    {
        // While the world tutorial is pending, the button does nothing, so the build can't be
        // given up.
        if (!TutorialManager.IsInWorldTutorialPending)
            YesNoDialogView.Show(Transform.Root, static texts => texts.warning, static texts => texts.abandonBuildingQuestion, static () => ManualBuildingCardView.Instance?.OnCancelButton());
    }
}
