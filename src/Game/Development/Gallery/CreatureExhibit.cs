/*
 * Build only places an empty holder; OnStart loads the models whose path contains the creature
 * folder, sorts them by the diagonal of their bounds and sets them out in rows. Each animated
 * figure gets its own endless routine, so they don't wait for one another.
 */
using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Every creature model, from small to large, playing its clips in turn. One is outlined.</summary>
sealed class CreatureExhibit : Component
{
    const int Columns = 11, OutlinedIndex = 16;
    const float Spacing = 1.5f, SpacingPerRow = 0.8f, PauseSeconds = 1;

    public static void Build(Vector3 position)
    {
        var exhibit = new SceneObject("Creatures").Add<CreatureExhibit>();
        exhibit.Transform.Position = position;
    }

    protected override void OnStart()
    {
        var outline = new Material(Shader.Find("Outline"));
        var paths = FigureCheck.ModelPaths.Where(path => path.Contains("/Creatures/", StringComparison.Ordinal));
        foreach (var (index, model) in paths.Select(path => Assets.Load<FigureModel>(path)!).OrderBy(model => model.Mesh.Bounds.Size.Length()).Index())
        {
            var figure = model.Build(Transform);
            var (row, column) = Math.DivRem(index, Columns);
            // Later rows hold larger models and need more room. Index 16 is row 1, column 5, so
            // its spacing is 2.3 and it stands at x = 0, z = -2.3.
            var spacing = Spacing + row * SpacingPerRow;
            figure.Transform.LocalPosition = new Vector3((column - Columns / 2) * spacing, 0, -row * spacing);
            figure.Transform.LocalEuler = new Vector3(0, 140, 0);
            // The figure keeps its own material and gets the outline as a second one. With fewer
            // than 17 models, none is outlined.
            if (index == OutlinedIndex)
                figure.Renderer.SharedMaterials = [figure.Renderer.SharedMaterial, outline];
            if (model.Animations is { } animations)
                StartRoutine(PlayAll(figure.Animator!, animations.Clips));
        }
    }

    static IEnumerator PlayAll(Animator animator, IEnumerable<AnimationClip> clips)
    {
        while (true)
            foreach (var clip in clips)
            {
                animator.Play(clip, fadeSeconds: 0.1f);
                yield return Wait.Seconds(clip.Length + PauseSeconds);
            }
    }
}
