/*
 * Builds the panel with the finished building's title and an OK button, whose action the caller
 * supplies; ShowCompletion sets the title each time before the panel is shown.
 */
namespace Tamberlyn.Game;

/// <summary>Shown while the camera orbits a finished building.</summary>
public sealed class ManualBuildingCompletedView : Component
{
    Text titleText = null!;

    public static ManualBuildingCompletedView Build(Transform parent, bool isTouch, Action onOk)
    {
        var panel = BuildingPanel.AddAtBottom(parent, nameof(ManualBuildingCompletedView), isTouch);
        var view = panel.SceneObject.Add<ManualBuildingCompletedView>();
        view.titleText = BuildingPanel.AddTitle(panel);
        BuildingPanel.AddHint(panel, static texts => texts.buildingCompleted);
        BuildingButton.AddText(panel, "BuildingCompletedOk", static texts => texts.ok, isTouch ? null : Keys.Instance.placeBuilding, onOk, ButtonKind.Primary, width: 460);
        return view;
    }

    /// <summary>
    /// Returns the view itself, so that the caller can set the title and pass the view to ShowView
    /// in one expression.
    /// </summary>
    public ManualBuildingCompletedView SetTitle(string title)
    {
        titleText.Value = title;
        return this;
    }
}
