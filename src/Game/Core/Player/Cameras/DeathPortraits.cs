using System.Collections;

namespace Tamberlyn.Game;

/// <summary>The portraits of the local player and the killer on the death screen.</summary>
public sealed class DeathPortraits(LocalPlayer player)
{
    DeathCameraController? _killerDeathCameraController;
    Routine? routine;

    /// <summary>The killer's model, which is frozen for its portrait, and the layer that it came from.</summary>
    (Figure Figure, int Layer)? frozenKiller;

    AgentTint? killerTint;

    /// <param name="killer">The killer's entity; null if nobody else is to blame.</param>
    public void Show(Component? killer)
    {
        if (killer?.SceneObject.GetAllInChildren<Figure>().FirstOrDefault() is { } figure)
        {
            _killerDeathCameraController = killer.SceneObject.GetAllInChildren<DeathCameraController>(includeInactive: true).FirstOrDefault();
            frozenKiller = (figure, figure.SceneObject.Layer);
            Freeze(figure);
            RenderLayers.SetLayer(figure.Transform, RenderLayers.Killer);
            killerTint = killer switch { CreatureEntity creature => creature.tint, CharacterEntity villager => villager.characterSMR.tint, _ => null };
            killerTint?.SetPortrait(true);
        }
        routine = player.Entity.StartRoutine(ShowAfterAnimation());
    }

    /// <summary>Hides the portraits and gives the killer back to the world.</summary>
    public void Hide()
    {
        player.Entity.StopRoutine(routine);
        player.Entity.DeathCameraController.Hide();
        _killerDeathCameraController.OrNull()?.Hide();
        _killerDeathCameraController = null;
        var view = player.playerInterface.deathView;
        view.ShowSelfImage(null);
        view.ShowKillerImage(null);
        if (frozenKiller is var (figure, layer) && figure.Exists())
        {
            figure.Animator?.Enabled = true;
            RenderLayers.SetLayer(figure.Transform, layer);
            killerTint?.SetPortrait(false);
        }
        (frozenKiller, killerTint) = (null, null);
    }

    IEnumerator ShowAfterAnimation()
    {
        yield return Wait.Seconds(PlayerEntity.DeathAnimationSeconds);
        var view = player.playerInterface.deathView;
        view.ShowSelfImage(player.Entity.DeathCameraController.ShowSelf());
        view.ShowKillerImage(_killerDeathCameraController.OrNull()?.ShowKiller());
        var body = player.Entity.renderData;
        body.SetLayer(RenderLayers.Ghost);
        // Without the light and fog of the place, which would hide a player who died in lava or in a cave.
        body.SetShader(Shader.Find("Portrait"));
        body.SetLight(new ModelLight(1));
        Freeze(body.Figure);
    }

    /// <summary>Holds the figure in its idle pose, whatever its parameters say.</summary>
    static void Freeze(Figure figure)
    {
        figure.Animator?.Enabled = false;
        figure.Model.Animations?.Clips.FirstOrDefault(static clip => clip.Name == "idle")?.Sample(figure, 0);
    }
}
