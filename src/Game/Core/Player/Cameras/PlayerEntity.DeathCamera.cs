namespace Tamberlyn.Game;

/// <summary>What the local player's cameras do when the player is hit or dies.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>The time that the death animation gets before the model is taken out of the world.</summary>
    internal const float DeathAnimationSeconds = 1;

    DeathPortraits deathPortraits => field ??= new(this);

    public DeathCameraController DeathCameraController { get; set; } = null!;

    void ShakeCamera(DamageSound sound)
    {
        if (!isNetDied && camera1stView.Exists())
            CameraUtil.Shake(0.05f, 0.5f, 5, cameraShakeTransform!, this);
    }

    void StartDeathCamera()
    {
        StopDeathCamera();
        var killer = (Component?)_playerKiller.OrNull() ?? (Component?)_creatureKiller.OrNull() ?? _characterKiller.OrNull();
        deathPortraits.Show(killer == this ? null : killer);
    }

    void StopDeathCamera()
    {
        deathPortraits.Hide();
        renderData.SetLayer(RenderLayers.OwnBody);
        ReloadShader();
        recordedLight = null;
        animator.SetActive(true);
    }
}
