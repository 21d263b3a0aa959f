namespace Tamberlyn.Common;

public static class TransformUtil
{
    /// <summary>Destroys the current children at the end of the frame. Children added after this call are kept.</summary>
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
