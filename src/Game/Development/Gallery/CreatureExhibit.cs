using System.Collections;

namespace Tamberlyn.Game;

/// <summary>A row for each creature model, with one animal per clip. One in each row is outlined.</summary>
sealed class CreatureExhibit : Component
{
    const int OutlinedColumn = 2;
    const float Spacing = 1.7f, RowSpacing = 2.5f, PauseSeconds = 1;

    public static void Build(Vector3 position)
    {
        var exhibit = new SceneObject("Creatures").Add<CreatureExhibit>();
        exhibit.Transform.Position = position;
    }

    protected override void OnStart()
    {
        var outline = new Material(Shader.Find("Outline"));
        var paths = FigureCheck.ModelPaths.Where(path => path.Contains("/Creatures/", StringComparison.Ordinal));
        foreach (var (row, model) in paths.Select(path => Assets.Load<FigureModel>(path)!).Index())
            foreach (var (column, clip) in (model.Animations?.Clips ?? []).Index())
            {
                var figure = model.Build(Transform);
                figure.Transform.LocalPosition = new Vector3((column - 3) * Spacing, 0, -row * RowSpacing);
                figure.Transform.LocalEuler = new Vector3(0, 140, 0);
                if (column == OutlinedColumn)
                    figure.Renderer.SharedMaterials = [figure.Renderer.SharedMaterial, outline];
                StartRoutine(Repeat(figure.Animator!, clip));
            }
    }

    static IEnumerator Repeat(Animator animator, AnimationClip clip)
    {
        do
        {
            animator.Play(clip, fadeSeconds: 0.1f);
            yield return Wait.Seconds(clip.Length + PauseSeconds);
        }
        while (!clip.IsLooping);
    }
}
