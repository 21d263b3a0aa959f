using Tamberlyn.Engine;

namespace Tamberlyn.Session.Player;

/// <summary>The templates that the tests spawn.</summary>
public static class Templates
{
    public static void Register()
    {
        Template.Register("Prefabs/Walker", static () =>
        {
            var made = new SceneObject("Walker");
            made.Add<NetworkObject>();
            made.Add<NetworkTransform>();
            made.Add<Walker>();
            return made;
        });
        Template.Register("Prefabs/Cart", static () =>
        {
            var made = new SceneObject("Cart");
            made.Add<NetworkObject>().IsClaimable = true;
            made.Add<Cart>();
            return made;
        });
        Template.Register("Prefabs/Sign", static () =>
        {
            var made = new SceneObject("Sign");
            made.Add<NetworkObject>().IsMasters = true;
            made.Add<Cart>();
            return made;
        });
    }
}
