namespace Tamberlyn.Game;

public sealed partial class LocalPlayer
{
    QuestMarker? questMarker;

    public Transform? questTargetMarker => questMarker?.Arrow;
    public Transform? questTargetCameraPivot => questMarker?.CameraPivot;
    public PortraitCamera? questCamera => questMarker?.Portrait;

    public void SetQuestCameraEnabled(bool state) => questMarker?.IsEnabled = state;

    void UpdateQuestTargetMarker() => questMarker?.Update(CachedPos, playerInterface.OrNull());
}
