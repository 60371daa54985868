import { testForms } from '../common/testForm'
import { pddPlatform } from './platform'
import { pddSubmit } from './submit'

/** Forms that pass Pinduoduo's checks. */
export const pddForms = testForms(pddPlatform, pddSubmit, (form) => {
  form.serviceDatas.weight = 500
  for (const shop of form.shopList) shop.two_discount = 95
})
