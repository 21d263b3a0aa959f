/*
 * Shakes the first-person camera on a hit, and starts or stops the death portraits together with
 * the changes they make to the player's body.
 */
using static Tamberlyn.Game.PlayerEntity;

namespace Tamberlyn.Game;

/// <summary>What the cameras do when the player is hit or dies.</summary>
public sealed partial class LocalPlayer
{
    DeathPortraits deathPortraits => field ??= new(this);

    void ShakeCamera(DamageSound sound)
    {
        if (!Entity.isNetDied && camera1stView.Exists())
            CameraUtil.Shake(0.05f, 0.5f, 5, cameraShakeTransform!, Entity);
    }

    void StartDeathCamera()
    {
        // Releases a killer still frozen by an earlier call before Show records a new one.
        StopDeathCamera();
        var killer = (Component?)_playerKiller.OrNull() ?? (Component?)_creatureKiller.OrNull() ?? _characterKiller.OrNull();
        // Players who killed themselves get no killer portrait.
        deathPortraits.Show(killer == Entity ? null : killer);
    }

    void StopDeathCamera()
    {
        deathPortraits.Hide();
        Entity.renderData.SetLayer(RenderLayers.OwnBody);
        Entity.ReloadShader();
        Entity.recordedLight = null;
        Entity.animator.SetActive(true);
    }
}
