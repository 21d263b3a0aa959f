namespace Tamberlyn.Game;

public static class TransformUtil
{
    /// <summary>Empties a container. The children go at the end of the frame; those added meanwhile stay.</summary>
    public static void DeleteAllChild(Transform node)
    {
        foreach (var child in node.Children)
            EngineObject.Destroy(child.SceneObject);
    }

    public static void DeleteChild(Transform node)
    {
        if (node.Children.Count > 0)
            EngineObject.Destroy(node.Children[0].SceneObject);
    }
}
