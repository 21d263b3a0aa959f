/*
 * Places six figures that each hold one animator state, and a seventh that carries this component
 * and goes through the states. Make gives each figure an animator and its controller, which must
 * be there before any parameter is set.
 */
using System.Collections;

namespace Tamberlyn.Game;

/// <summary>A row of characters that each play one animation; the last one cycles through all of them.</summary>
sealed class FigureExhibit : Component
{
    const float Step = 1.6f;
    /// <summary>
    /// The empty first entry means no parameter, so the first figure stays in its default state and
    /// the cycle skips it.
    /// </summary>
    static readonly string[] abilities = ["", "IsWalking", "IsRunning", "IsJump", "IsSwimming", "IsSitingInChair"];
    Animator animator = null!;

    public static void Build(Vector3 place)
    {
        for (var i = 0; i < abilities.Length; i++)
        {
            // Subtracting 3 puts the six figures at -4.8 to 3.2 and keeps 4.8 free for the
            // seventh.
            var person = Make(place + new Vector3((i - 3) * Step, 0, 0));
            if (i > 0)
                person.SetBool(abilities[i], true);
        }
        var last = Make(place + new Vector3(3 * Step, 0, 0));
        last.SceneObject.Add<FigureExhibit>().animator = last;
    }

    protected override void OnStart() => StartRoutine(ShowAll());

    static Animator Make(Vector3 place)
    {
        var figure = Assets.Load<FigureModel>("Models/Figures/person")!.Build();
        figure.Transform.Place(place, Angles.FromEuler(new Vector3(0, 160, 0)));
        var animator = figure.Add<Animator>();
        animator.Controller = Assets.Load<AnimatorController>("Animations/person");
        return animator;
    }

    IEnumerator ShowAll()
    {
        while (true)
        {
            animator.Play("Hello", layer: 1);
            yield return Wait.Seconds(2.5f);
            animator.SetTrigger("Hit");
            yield return Wait.Seconds(1.5f);
            foreach (var ability in abilities.Skip(1))
            {
                // Only one ability is on at a time, for two seconds. With the greeting and the
                // hit, a round takes 14 seconds.
                animator.SetBool(ability, true);
                yield return Wait.Seconds(2);
                animator.SetBool(ability, false);
            }
        }
    }
}
