using System.Collections;

namespace Tamberlyn.Game;

/// <summary>The portraits of the victim and the killer on the death screen, and the camera shake of a hit.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>The time that the death animation gets before the model is taken out of the world.</summary>
    const float DeathAnimationSeconds = 1;

    DeathCameraController? _killerDeathCameraController;
    Routine? deathCameraRoutine;

    /// <summary>The killer's model, which is frozen for its portrait, and the layer that it came from.</summary>
    (Figure Figure, int Layer)? frozenKiller;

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
        if (killer is not null && killer != this && killer.SceneObject.GetAllInChildren<Figure>().FirstOrDefault() is { } killerFigure)
        {
            _killerDeathCameraController = killer.SceneObject.GetAllInChildren<DeathCameraController>(includeInactive: true).FirstOrDefault();
            frozenKiller = (killerFigure, killerFigure.SceneObject.Layer);
            Freeze(killerFigure);
            RenderLayers.SetLayer(killerFigure.Transform, RenderLayers.Killer);
        }
        deathCameraRoutine = StartRoutine(ShowDeathPortraits());
    }

    IEnumerator ShowDeathPortraits()
    {
        yield return Wait.Seconds(DeathAnimationSeconds);
        var deathView = playerInterface!.deathView;
        deathView.ShowSelfImage(DeathCameraController.ShowSelf());
        deathView.ShowKillerImage(_killerDeathCameraController.OrNull()?.ShowKiller());
        renderData.SetLayer(RenderLayers.Ghost);
        // Without the light and fog of the place, which would hide a player who died in lava or in a cave.
        renderData.SetShader(Shader.Find("Portrait"));
        renderData.SetLight(new ModelLight(1));
        Freeze(renderData.Figure);
    }

    /// <summary>Holds the figure in its idle pose, whatever its parameters say.</summary>
    static void Freeze(Figure figure)
    {
        figure.Animator?.Enabled = false;
        figure.Model.Animations?.Clips.FirstOrDefault(static clip => clip.Name == "idle")?.Sample(figure, 0);
    }

    void StopDeathCamera()
    {
        StopRoutine(deathCameraRoutine);
        DeathCameraController.Hide();
        _killerDeathCameraController.OrNull()?.Hide();
        _killerDeathCameraController = null;
        playerInterface!.deathView.ShowSelfImage(null);
        playerInterface.deathView.ShowKillerImage(null);
        renderData.SetLayer(RenderLayers.OwnBody);
        ReloadShader();
        recordedLight = null;
        animator.SetActive(true);
        if (frozenKiller is var (killerFigure, layer) && killerFigure.Exists())
        {
            killerFigure.Animator?.Enabled = true;
            RenderLayers.SetLayer(killerFigure.Transform, layer);
        }
        frozenKiller = null;
    }
}
