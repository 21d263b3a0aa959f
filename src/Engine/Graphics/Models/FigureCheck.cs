namespace Tamberlyn.Engine;

/// <summary>Lists and verifies all figure models and animation files.</summary>
public static class FigureCheck
{
    /// <summary>The asset paths of all model files, including body plans.</summary>
    public static IEnumerable<string> ModelPaths => ListFiles(FigureModel.Folder);

    /// <summary>An error in an inherited file is reported once, not for every file that inherits it.</summary>
    public static IEnumerable<DataException> FindErrors()
    {
        var animationErrors = ListFiles("Animations").SelectMany(static path => Check<AnimatorController>(path, static _ => []));
        var modelErrors = ModelPaths.SelectMany(static path => Check<FigureModel>(path, static model => model.FindErrors()));
        return animationErrors.Concat(modelErrors).DistinctBy(static error => (error.File, error.Line));
    }

    static DataException[] Check<T>(string path, Func<T, IEnumerable<DataException>> findErrors) where T : class
    {
        try
        {
            return [.. findErrors(Assets.Load<T>(path)!)];
        }
        catch (DataException error)
        {
            return [error];
        }
    }

    static IEnumerable<string> ListFiles(string folder) =>
        Directory.EnumerateFiles(Path.Combine(Assets.Root, folder), "*.yaml", SearchOption.AllDirectories)
            .Select(static file => Path.ChangeExtension(Path.GetRelativePath(Assets.Root, file), null).Replace('\\', '/')).Order(StringComparer.Ordinal);
}
