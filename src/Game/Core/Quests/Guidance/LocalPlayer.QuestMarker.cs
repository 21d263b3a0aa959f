/*
 * Forwards quest marker calls to an optional marker object; while it is null, they do nothing.
 */
namespace Tamberlyn.Game;

public sealed partial class LocalPlayer
{
    QuestMarker? questMarker;

    public Transform? questTargetMarker => questMarker?.Arrow;

    public void SetQuestCameraEnabled(bool state) => questMarker?.IsEnabled = state;

    void UpdateQuestTargetMarker() => questMarker?.Update(CachedPos, playerInterface);
}
