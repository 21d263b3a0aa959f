/*
 * Runs an animator on a small figure and checks how parameters, triggers and direct calls decide
 * which state plays and how its clip moves the bones. The constructor builds the figure, reads the
 * controller from the text in Rules and runs a frame, so tests begin in the idle state. Tests then
 * change parameters or call Play or CrossFade, advance frames of 1/60 second, and read back the
 * state or the bone transforms. Changes take effect in the next frame, so RunFrames must come
 * before the assertions.
 */
using System.Numerics;

namespace Tamberlyn.Engine.Tests.Animation;

public sealed class AnimatorTests : EngineTest
{
    /// <summary>
    /// Rules are tried from the top, so idle without a condition is the fallback and must stand
    /// last. Positions are in 1/32 units: 32 moves the leg by 1. The states idle and nod are not
    /// declared; the rules name their clips directly. The second layer has just a trigger rule and
    /// stays empty until Nod is set.
    /// </summary>
    const string Rules = """
        clips:
          idle: {length: 1, loop: true, bones: {Arm: {rotation: {0: [0, 0, 0]}}, Leg: {position: {0: [0, 0, 0]}}}}
          walk: {length: 1, loop: true, bones: {Leg: {position: {0: [0, 32, 0]}}}}
          nod: {length: 0.5, bones: {Arm: {rotation: {0: [0, 90, 0], 0.5: [0, 90, 0]}}}}
        layers:
          - states:
              Walk: {clip: walk, speed: 2, speedBy: Speed, tag: Move}
            rules:
              - {state: Walk, if: [IsWalking, "Speed > 0.5"], fade: 0}
              - {state: idle, fade: 0.5}
          - rules:
              - {state: nod, on: Nod, fade: 0}
        """;

    readonly Animator animator;
    readonly Transform arm, leg;

    public AnimatorTests()
    {
        var figure = new SceneObject("Figure");
        arm = new SceneObject("Arm", figure.Transform).Transform;
        leg = new SceneObject("Leg", figure.Transform).Transform;
        // A rest position other than zero shows whether a clip adds to the rest pose or replaces
        // it.
        leg.LocalPosition = Vector3.UnitX;
        animator = figure.Add<Animator>();
        animator.Controller = AnimatorController.Read(DataNode.Parse(new StringReader(Rules), "rules"));
        RunFrames();
    }

    [Fact]
    public void Parameters_choose_the_state_and_its_speed()
    {
        animator.SetBool("IsWalking", true);
        RunFrames();
        // Walk needs both of its conditions, and Speed has not been set yet.
        Assert.Equal("idle", animator.GetState().Name);
        animator.SetFloat("Speed", 1.5f);
        RunFrames(31);
        var state = animator.GetState();
        Assert.Equal(("Walk", "Move", 1.5f), (state.Name, state.Tag, state.SpeedMultiplier));
        // 31 frames at speed 2 * 1.5 give 1.55: the time of a looping state goes on past 1 and is
        // not wrapped. The tolerance is smaller than the 0.05 of one frame, so an off-by-one frame
        // fails.
        Assert.Equal(31 / 60f * 2 * 1.5f, state.NormalizedTime, 0.01f);
        Assert.Equal(new Vector3(1, 1, 0), leg.LocalPosition);
    }

    [Fact]
    public void A_crossfade_blends_from_the_current_pose()
    {
        animator.Play("Walk");
        RunFrames();
        Assert.Equal(1, leg.LocalPosition.Y, 0.001f);
        animator.CrossFade("idle", 0.5f);
        // The fade of 0.5 seconds lasts 30 frames. After 15 the leg is about halfway between 1 and
        // 0, and the next 16 go just past the end.
        RunFrames(15);
        Assert.InRange(leg.LocalPosition.Y, 0.4f, 0.6f);
        RunFrames(16);
        Assert.Equal(0, leg.LocalPosition.Y, 0.001f);
    }

    [Fact]
    public void A_trigger_plays_its_state_once_on_top_of_the_lower_layers()
    {
        animator.Play("Walk");
        animator.SetTrigger("Nod");
        RunFrames();
        Assert.Equal(90, arm.LocalEuler.Y, 0.01f);
        // The nod clip has no track for Leg, so the lower layer still shows through there.
        Assert.Equal(1, leg.LocalPosition.Y, 0.001f);
        // One second is longer than the 0.5 seconds of nod, which does not loop. Its layer becomes
        // empty again, and the arm returns to rest.
        RunFrames(60);
        Assert.Equal(0, arm.LocalEuler.Y, 0.01f);
        Assert.Equal(default, animator.GetState(1));
    }

    [Fact]
    public void A_played_state_lasts_until_a_parameter_selects_another()
    {
        // Speed also multiplies the time of Walk, which would stand still at 0. The Walk rule
        // still fails, because IsWalking is false.
        animator.SetFloat("Speed", 1);
        animator.Play("Walk", normalizedTime: 0.5f);
        RunFrames(100);
        Assert.Equal("Walk", animator.GetState().Name);
        // The rules have selected idle all along, so the played state is not replaced. Their
        // choice has to change to Walk and back before idle takes over.
        animator.SetBool("IsWalking", true);
        RunFrames();
        animator.SetBool("IsWalking", false);
        RunFrames();
        Assert.Equal("idle", animator.GetState().Name);
    }

    [Fact]
    public void A_disabled_animator_freezes_the_pose()
    {
        animator.Play("Walk");
        RunFrames();
        animator.Enabled = false;
        // The state is requested while the animator is disabled, so the leg must stay exactly
        // where Walk put it.
        animator.Play("idle");
        RunFrames(5);
        Assert.Equal(1, leg.LocalPosition.Y);
    }

    [Fact]
    public void Child_objects_that_are_not_bones_are_not_animated()
    {
        var figure = new SceneObject("Horse");
        var rider = new SceneObject("Rider", figure.Transform).Transform;
        figure.Add<Animator>().Controller = animator.Controller;
        RunFrames();
        // Moved after the animator has already run on this figure, so a transform it had wrongly
        // taken for a bone would be reset by the next frame.
        rider.LocalPosition = Vector3.UnitY;
        RunFrames();
        Assert.Equal(Vector3.UnitY, rider.LocalPosition);
        rider.SetParent(null);
        rider.Position = new Vector3(5, 0, 0);
        RunFrames();
        Assert.Equal(new Vector3(5, 0, 0), rider.Position);
    }

    /// <summary>
    /// The inheriting cases show that checks cover the merged result: shortening walk to 0.5 fails
    /// because inherited keys lie beyond that time.
    /// </summary>
    [Theory]
    [InlineData("clips: {a: {bones: {B: {spin: {0: [0, 0, 0]}}}}}", "unknown key 'spin'")]
    [InlineData("clips: {a: {length: 1, bones: {B: {rotation: {0: [0, 0, 0]}}}}}\nlayers: [{rules: [{state: b}]}]", "there is no state 'b'")]
    [InlineData("clips: {a: {length: 1, bones: {B: {rotation: {0: [0, 0, 0]}}}}}\nlayers: [{rules: [{state: a, if: [a ? b]}]}]", "'a ? b' is not a condition")]
    [InlineData("inherits: Animations/quadruped\nlayers: [{states: {Walk: {clip: wlak}}}]", "rules:2: there is no clip 'wlak'")]
    [InlineData("inherits: Animations/quadruped\nclips: {walk: {bones: {Tail: {mirror: Wing}}}}", "rules:2: 'Wing' has no keys")]
    [InlineData("inherits: Animations/quadruped\nclips: {walk: {length: 0.5}}", "past the end of the clip")]
    public void Controller_errors_are_reported(string text, string message)
    {
        var error = Assert.Throws<DataException>(() => AnimatorController.Read(DataNode.Parse(new StringReader(text), "rules")));
        Assert.Contains(message, error.Message);
    }
}
