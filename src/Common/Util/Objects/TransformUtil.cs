namespace Tamberlyn.Common;

public static partial class TransformUtil
{
    /// <summary>Destroys the current children at the end of the frame. Children added after this call are kept.</summary>
    public static void DeleteAllChild(Transform node)
    {
        foreach (var child in node.Children)
            EngineObject.Destroy(child.SceneObject);
    }
}
