namespace Tamberlyn.Game;

/// <summary>A station whose craft takes one second, shown by a bar. The bar pauses while the window is hidden.</summary>
public abstract class TimedCraftMenu : CraftMenuBase
{
    public bool isFill;

    SceneObject fillImageParent = null!;
    Image fillImage = null!;

    public override void OnClickCreateButton()
    {
        if (!CraftAvailabilityCheck())
            return;
        SetFilling(true);
        QuestSystem.RaiseAnyResource();
    }

    protected override void BuildControls()
    {
        fillImage = Ui.ProgressBar(data.createButton.Transform.Parent);
        var bar = (RectTransform)data.createButton.Transform.Parent!.Children[^1];
        bar.SetLayoutSize(height: Theme.Current.controlHeight);
        Ui.Label(bar, alignment: TextAnchor.MiddleCenter).Localize(static texts => texts.creation);
        fillImageParent = bar.SceneObject;
        SetFilling(false);
    }

    protected override void OnFrame()
    {
        if (!isFill)
            return;
        fillImage.FillAmount = Math.Min(fillImage.FillAmount + Time.UnscaledDelta, 1);
        if (fillImage.FillAmount < 1)
            return;
        SetFilling(false);
        // Checks again: the selection or the inventory may have changed during the second.
        base.OnClickCreateButton();
    }

    void SetFilling(bool value)
    {
        (isFill, fillImage.FillAmount) = (value, 0);
        fillImageParent.SetActive(value);
        data.createButton.SceneObject.SetActive(!value);
    }
}
