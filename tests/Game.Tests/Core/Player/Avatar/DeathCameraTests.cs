/*
 * Lets a cow figure kill the player and checks that both bodies move to portrait layers and back.
 * The killer needs its figure and its death camera before the death, and the revival has to
 * restore layers, animator and active cameras.
 */
namespace Tamberlyn.Game.Tests.Core.Player.Avatar;

public class DeathCameraTests : RealGameTest
{
    [Fact]
    public void Victim_and_killer_are_shown_after_a_death_and_released_by_the_revival()
    {
        EnterWorld();
        var killer = new SceneObject("Killer").Add<CreatureEntity>();
        var figure = Assets.Load<FigureModel>("Models/Figures/Creatures/cow")!.Build(killer.Transform);
        DeathCameraController.Build(killer.Transform);
        // Copied before the death, as the list to which the active cameras must return.
        var cameras = Camera.Active.ToArray();
        Local.SetCreatureAttacker(killer);

        Local.Die("Cow", PlayerEntity.DamagerSource.Creature);
        // The portraits come later than the death animation, so their absence is checked first.
        Drive("wait-for animation-of me = death\nexpect no object SelfPortrait\nwait-for object SelfPortrait\nwait-for object KillerPortrait");
        Assert.Equal((RenderLayers.Ghost, RenderLayers.Killer), (Player.renderData.skinRenderer.SceneObject.Layer, figure.Renderer.SceneObject.Layer));
        Assert.False(figure.Animator!.Enabled);

        Drive("respawn\nwait-for animation-of me = Idle");
        Assert.Equal((RenderLayers.OwnBody, RenderLayers.Default), (Player.renderData.skinRenderer.SceneObject.Layer, figure.Renderer.SceneObject.Layer));
        Assert.True(figure.Animator.Enabled);
        Assert.Equal(cameras, Camera.Active);
    }
}
