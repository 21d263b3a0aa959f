namespace Tamberlyn.Game;

/// <summary>An arrow that turns towards the quest target. Only its own camera draws it, into a texture for the HUD.</summary>
public sealed class QuestMarker
{
    const int Resolution = 192;

    /// <summary>Degrees by which the camera looks down on the arrow, relative to the player's view.</summary>
    const float CameraTilt = 55;
    const float CameraDistance = 2.6f;

    public QuestMarker(Transform player)
    {
        Arrow = QuestArrow.Build(player);
        CameraPivot = new SceneObject("QuestCameraPivot", player).Transform;
        Portrait = PortraitCamera.Build("QuestCamera", CameraPivot, RenderLayers.QuestMarker, resolution: Resolution);
        // The pivot's forward axis is the view's up axis.
        Portrait.Transform.LocalRotation = Angles.FromEuler(90 + CameraTilt, 0, 0);
        Portrait.Transform.LocalPosition = Vector3.Transform(new(0, 0, -CameraDistance), Portrait.Transform.LocalRotation);
    }

    public Transform Arrow { get; }
    public Transform CameraPivot { get; }
    public PortraitCamera Portrait { get; }
    public bool IsEnabled { get; set; }

    /// <summary>Called once per frame with the position from which the arrow points.</summary>
    public void Update(Vector3 position, PlayerInterface hud)
    {
        var isShown = IsEnabled && QuestSystem.PointersEnabled && QuestSystem.currentQuestTarget != default;
        if (isShown != Arrow.SceneObject.ActiveSelf)
        {
            Arrow.SceneObject.SetActive(isShown);
            Portrait.SceneObject.SetActive(isShown);
            hud.UpdateArrowMarkerVisibility(isShown ? Portrait.Texture : null);
        }
        if (!isShown || Camera.Main is not { } view)
            return;
        CameraPivot.Rotation = view.Transform.Rotation * Angles.FromEuler(-90, 0, 0);
        Arrow.Rotation = Angles.LookRotation(position - QuestSystem.currentQuestTarget, Vector3.UnitY);
    }
}
