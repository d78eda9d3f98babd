#pragma once

// What a battle or a request says of certain products: they have to be worn, they give more points, or they must not be worn.
enum class RequirementType { None, Requirement, Bonus, Restriction };
