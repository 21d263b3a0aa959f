/*
 * Places seven figures side by side: six hold one state of the animator, and the seventh is
 * dressed and gets this component. Only that one runs a routine, which OnStart begins and which
 * plays a greeting, a hit and then each state in turn.
 */
using System.Collections;

namespace Tamberlyn.Game;

/// <summary>A row of characters that each play one animation; the last one cycles through all of them.</summary>
sealed class CharacterExhibit : Component
{
    const float Spacing = 1.6f;
    /// <summary>
    /// The first entry is empty and stands for the state with no parameter set, so both loops that
    /// set parameters pass over it.
    /// </summary>
    static readonly string[] animationParameters = ["", "IsWalking", "IsRunning", "IsJump", "IsSwimming", "IsSitingInChair"];
    Animator animator = null!;

    public static void Build(Vector3 position)
    {
        for (var i = 0; i < animationParameters.Length; i++)
        {
            // The six figures stand from -4.8 to 3.2, which leaves the place at 4.8 for the last
            // one.
            var character = CreateCharacter(position + new Vector3((i - 3) * Spacing, 0, 0));
            if (i > 0)
                character.SetBool(animationParameters[i], true);
        }
        var last = CreateCharacter(position + new Vector3(3 * Spacing, 0, 0));
        Dress(last.Get<Figure>()!);
        // CycleAnimations uses this field, so it has to be set before OnStart runs.
        last.SceneObject.Add<CharacterExhibit>().animator = last;
    }

    protected override void OnStart() => StartRoutine(CycleAnimations());

    static Animator CreateCharacter(Vector3 position)
    {
        var figure = Assets.Load<FigureModel>("Models/Figures/person")!.Build();
        figure.Transform.SetPositionAndRotation(position, Angles.FromEuler(new Vector3(0, 160, 0)));
        return figure.Animator!;
    }

    /// <summary>Replaces the default look with one renderer per layer of clothing.</summary>
    static void Dress(Figure figure)
    {
        // Skin replaces the texture of the figure's own renderer; each piece of clothing gets an
        // added one.
        figure.Renderer.Material!.MainTexture = Texture2D.Find("Textures/Looks/Skin/olive");
        foreach (var look in (string[])["Eyes/green", "Pants/navy", "Shirt/star", "Gloves/white", "Shoes/golden", "Hair/long", "Cloak/night", "Hat/wizard"])
            figure.AddRenderer(look, Texture2D.Find("Textures/Looks/" + look));
    }

    IEnumerator CycleAnimations()
    {
        while (true)
        {
            animator.Play("Hello", layer: 1);
            yield return Wait.Seconds(2.5f);
            animator.SetTrigger("Hit");
            yield return Wait.Seconds(1.5f);
            foreach (var parameter in animationParameters.Skip(1))
            {
                // Each parameter is cleared before the next is set, so the states don't mix. A
                // full cycle takes 2.5 + 1.5 + 5 * 2 = 14 seconds.
                animator.SetBool(parameter, true);
                animator.SetFloat("Speed", 4);
                yield return Wait.Seconds(2);
                animator.SetBool(parameter, false);
                animator.SetFloat("Speed", 0);
            }
        }
    }
}
