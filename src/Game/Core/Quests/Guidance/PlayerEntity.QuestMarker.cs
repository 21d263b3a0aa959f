namespace Tamberlyn.Game;

/// <summary>The quest marker: an arrow that turns towards the quest target. Only the quest camera draws it, into a texture for the HUD.</summary>
public sealed partial class PlayerEntity
{
    const int QuestMarkerResolution = 192;

    /// <summary>Degrees by which the quest camera looks down on the marker, relative to the player's view.</summary>
    const float QuestCameraTilt = 55;
    const float QuestCameraDistance = 2.6f;

    // Null for remote players.
    public Transform? questTargetMarker;
    public Transform? questTargetCameraPivot;
    public PortraitCamera? questCamera;

    bool isQuestCameraEnabled;

    public void SetQuestCameraEnabled(bool state) => isQuestCameraEnabled = state;

    void AddQuestMarker()
    {
        questTargetMarker = QuestArrow.Build(Transform);
        questTargetCameraPivot = new SceneObject("QuestCameraPivot", Transform).Transform;
        questCamera = PortraitCamera.Build("QuestCamera", questTargetCameraPivot, RenderLayers.QuestMarker, resolution: QuestMarkerResolution);
        // The pivot's forward axis is the view's up axis.
        questCamera.Transform.LocalRotation = Angles.FromEuler(90 + QuestCameraTilt, 0, 0);
        questCamera.Transform.LocalPosition = Vector3.Transform(new(0, 0, -QuestCameraDistance), questCamera.Transform.LocalRotation);
        SetQuestCameraEnabled(QuestSystem.IsEnable);
    }

    void UpdateQuestTargetMarker()
    {
        if (questTargetMarker is null)
            return;
        var isShown = isQuestCameraEnabled && QuestSystem.PointersEnabled && QuestSystem.currentQuestTarget != default;
        if (isShown != questTargetMarker.SceneObject.ActiveSelf)
        {
            questTargetMarker.SceneObject.SetActive(isShown);
            questCamera!.SceneObject.SetActive(isShown);
            playerInterface.OrNull()?.UpdateArrowMarkerVisibility(isShown ? questCamera.Texture : null);
        }
        if (!isShown || Camera.Main is not { } view)
            return;
        questTargetCameraPivot!.Rotation = view.Transform.Rotation * Angles.FromEuler(-90, 0, 0);
        questTargetMarker.Rotation = Angles.LookRotation(CachedPos - QuestSystem.currentQuestTarget, Vector3.UnitY);
    }
}
