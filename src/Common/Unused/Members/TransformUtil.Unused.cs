/*
 * Destroys the first child's scene object, leaving any other children alone.
 */
namespace Tamberlyn.Common;

public static partial class TransformUtil
{
    public static void DeleteChild(Transform node)
    {
        if (node.Children.Count > 0)
            EngineObject.Destroy(node.Children[0].SceneObject);
    }
}
